using System.Reflection;

namespace Tolvix.Server;

/// <summary>One call of the catalogue, and the method here that answers it, if there is one.</summary>
sealed record ApiCall(EndpointAttribute Endpoint, Type Request, Func<Work, object, object?>? Answer)
{
    public string Path { get; } = Endpoint.Path.TrimEnd();

    /// <summary>Answered even during maintenance.</summary>
    public bool IsAlwaysOpen => Path is "time" or "api/bootstrap";

    /// <summary>The answer opens an account, so it isn't written down.</summary>
    public bool IsSecret { get; } = typeof(IApiRequest<LoginResponse>).IsAssignableFrom(Request) || typeof(IApiRequest<VostrelTokenResponse>).IsAssignableFrom(Request);

    /// <summary>Answered without a sign-in.</summary>
    public bool IsOpen => IsAlwaysOpen || Path.StartsWith("api/auth/", StringComparison.Ordinal);
}

/// <summary>
/// Pairs the client's request records with their answers. Any public static method of this assembly that takes a
/// <see cref="Work"/> and a request record answers that request; there is no other list.
/// </summary>
static class ApiCatalogue
{
    public static IReadOnlyList<ApiCall> Calls { get; } = Build();

    static ApiCall[] Build()
    {
        var answers = typeof(ApiCatalogue).Assembly.GetTypes()
            .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
            .Where(method => method.GetParameters() is [var work, var request] && work.ParameterType == typeof(Work) && Result(request.ParameterType) != null)
            .ToDictionary(method => method.GetParameters()[1].ParameterType);
        return [.. typeof(EndpointAttribute).Assembly.GetTypes()
            .Where(type => type.IsDefined(typeof(EndpointAttribute), false))
            .Select(type => new ApiCall(EndpointAttribute.Of(type), type, answers.TryGetValue(type, out var method) ? Bind(method, type) : null))];
    }

    static Func<Work, object, object?> Bind(MethodInfo method, Type request)
    {
        if (!Result(request)!.IsAssignableFrom(method.ReturnType))
            throw new InvalidOperationException($"{method.DeclaringType!.Name}.{method.Name} doesn't answer a {request.Name}.");
        var bind = typeof(ApiCatalogue).GetMethod(nameof(Typed), BindingFlags.NonPublic | BindingFlags.Static)!;
        return (Func<Work, object, object?>)bind.MakeGenericMethod(request, method.ReturnType).Invoke(null, [method])!;
    }

    static Func<Work, object, object?> Typed<TRequest, TResult>(MethodInfo method)
    {
        var answer = method.CreateDelegate<Func<Work, TRequest, TResult>>();
        return (work, request) => answer(work, (TRequest)request);
    }

    static Type? Result(Type request) => request.GetInterfaces()
        .FirstOrDefault(contract => contract.IsGenericType && contract.GetGenericTypeDefinition() == typeof(IApiRequest<>))?.GenericTypeArguments[0];
}
