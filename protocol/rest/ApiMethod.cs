/*
 * The HTTP verbs that an EndpointAttribute pairs with a path.
 */
namespace Tolvix.Protocol;

public enum ApiMethod
{
    GET,
    POST,
    PUT,
    DELETE,
}
