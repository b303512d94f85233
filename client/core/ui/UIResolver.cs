namespace Vostrel.Core;

/// <summary>The base of all views.</summary>
public class UIResolver : Component;
