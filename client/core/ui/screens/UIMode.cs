namespace Tolvix.Core;

/// <summary>What a screen does to those below it.</summary>
public enum UIMode
{
    /// <summary>They stay in sight.</summary>
    Overlay = 0,

    /// <summary>They are hidden until it is gone.</summary>
    Single = 1,

    /// <summary>Like <see cref="Single"/>, and the lobby hides itself too.</summary>
    FullScreen = 2,
}
