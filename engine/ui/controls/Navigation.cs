namespace Keel;

[Flags]
public enum NavigationMode { None = 0, Horizontal = 1, Vertical = 2, Automatic = 3, Explicit = 4 }

/// <summary>Where the selection goes from a control. The links count in the explicit mode.</summary>
public readonly record struct Navigation(
    NavigationMode Mode, bool Wraps = false, Selectable? Up = null, Selectable? Down = null,
    Selectable? Left = null, Selectable? Right = null);
