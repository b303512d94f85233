/*
 * Verbs for an endpoint: GET sends the members left over from the path as a query, POST and PUT as
 * a JSON body.
 */
namespace Vostrel.Core;

public enum ApiMethod
{
    GET,
    POST,
    PUT,
    DELETE,
}
