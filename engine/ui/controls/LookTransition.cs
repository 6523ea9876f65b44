namespace Keel;

/// <summary>How a control shows its look.</summary>
public enum LookTransition
{
    /// <summary>A styled box shows that look of its style; anything else is tinted.</summary>
    Style,
    None,
    Tint,
    SpriteSwap,
    /// <summary>Sets triggers of the <see cref="ILookTriggers"/> on its object.</summary>
    Animation,
}

/// <summary>An animator, as far as controls need one.</summary>
public interface ILookTriggers : IAlive
{
    void SetTrigger(string name);
    void ResetTrigger(string name);
}

/// <summary>The names of the triggers that an animated control sets.</summary>
public sealed class LookTriggerNames
{
    [Authored] string _normal = "Normal", _highlighted = "Highlighted", _pressed = "Pressed";
    [Authored] string _selected = "Selected", _disabled = "Disabled";

    public string For(Look look) => look switch
    {
        Look.Highlighted => _highlighted,
        Look.Pressed => _pressed,
        Look.Selected => _selected,
        Look.Disabled => _disabled,
        _ => _normal,
    };
}
