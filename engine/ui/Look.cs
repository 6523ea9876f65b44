namespace Keel;

/// <summary>The five states that a control shows.</summary>
public enum Look { Normal, Highlighted, Pressed, Selected, Disabled }
