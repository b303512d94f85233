namespace Tolvix.Game;

/// <summary>An outfit that a template describes: the pieces that it is about, and what else completes it.</summary>
[Authored]
public sealed class SkinSetPreviewConfig
{
    /// <summary>A text key.</summary>
    public string name = "";

    /// <summary>Item ids, separated by semicolons.</summary>
    public string specialIds = "", defaultIds = "";

    int[] ListSet => field ??= Parse(specialIds);

    public bool Contains(int id) => ListSet.Contains(id);

    public SkinSetPreviewData GetData() => new(name, [.. ListSet, .. Parse(defaultIds)], ListSet);

    static int[] Parse(string ids) => [.. ids.SplitNumbers<int>()];
}
