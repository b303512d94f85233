namespace Tolvix.Protocol;

/// <summary>Sort is a field name, a colon and a direction.</summary>
public class PageRequest
{
    public int limit, offset;
    public string? sort;
}

/// <summary>The answer's data is not read.</summary>
public class EmptyResponse;
