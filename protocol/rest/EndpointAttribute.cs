using System.Reflection;

namespace Tolvix.Protocol;

/// <summary>Where a request record is sent. Names in braces are filled from the record's fields; a trailing space
/// belongs to the path.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class EndpointAttribute(ApiMethod method, string path) : Attribute
{
    public ApiMethod Method => method;
    public string Path => path;

    /// <summary>The versioned paths live under the second root.</summary>
    public bool IsRails => path.StartsWith("v1/", StringComparison.Ordinal);

    public static EndpointAttribute Of(Type request) =>
        request.GetCustomAttribute<EndpointAttribute>() ?? throw new ArgumentException($"{request.Name} names no endpoint");
}

/// <summary>A request whose successful answer holds a <typeparamref name="TResult"/>.</summary>
public interface IApiRequest<TResult>;
