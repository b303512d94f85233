namespace Tolvix.Engine;

/// <summary>
/// Marks a static method that shows a piece of the program with sample data under the object it is given. A method
/// with a second parameter is also given one of the named states. People click through the entries, the shot verb
/// draws them, and the tests run every one of them. They stand in a class named "…Entries" beside the feature; types,
/// templates and texts that exist only for them are called "Sample…".
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GalleryEntryAttribute(string name, params string[] states) : Attribute
{
    public string Name => name;

    /// <summary>The first is shown unless another is asked for.</summary>
    public string[] States => states;
}
