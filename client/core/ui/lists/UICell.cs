namespace Vostrel.Core;

/// <summary>The view of a list's item.</summary>
public class UICell : UIResolver;
