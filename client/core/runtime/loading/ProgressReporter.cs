namespace Tolvix.Core;

/// <summary>Where a long operation notes how far it is.</summary>
public interface IProgressReporter
{
    string? Description { get; set; }

    /// <summary>From 0 to 1.</summary>
    float Progress { get; set; }

    int Completed { get; set; }

    int Total { get; set; }
}

public sealed class ProgressReporter : IProgressReporter
{
    public string? Description { get; set; }
    public float Progress { get; set; }
    public int Completed { get; set; }
    public int Total { get; set; }
}
