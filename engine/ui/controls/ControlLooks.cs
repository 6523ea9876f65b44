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

/// <summary>Tints for the five looks.</summary>
public sealed class ColorBlock
{
    [Authored] Color _normal = Color.White, _highlighted = new(0.93f, 0.93f, 0.93f), _pressed = new(0.78f, 0.78f, 0.78f),
        _selected = new(0.93f, 0.93f, 0.93f), _disabled = new(0.78f, 0.78f, 0.78f, 0.5f);
    [Authored] float _multiplier = 1, _fadeSeconds = 0.08f;

    public Color Normal { get => _normal; set => _normal = value; }
    public Color Highlighted { get => _highlighted; set => _highlighted = value; }
    public Color Pressed { get => _pressed; set => _pressed = value; }
    public Color Selected { get => _selected; set => _selected = value; }
    public Color Disabled { get => _disabled; set => _disabled = value; }
    public float Multiplier { get => _multiplier; set => _multiplier = value; }
    public float FadeSeconds { get => _fadeSeconds; set => _fadeSeconds = value; }

    public Color For(Look look) => look switch
    {
        Look.Highlighted => _highlighted,
        Look.Pressed => _pressed,
        Look.Selected => _selected,
        Look.Disabled => _disabled,
        _ => _normal,
    };
}

/// <summary>Pictures for the looks; the normal one is the image's own.</summary>
public sealed class LookSprites
{
    [Authored] Sprite? _highlighted, _pressed, _selected, _disabled;

    public Sprite? Highlighted { get => _highlighted; set => _highlighted = value; }
    public Sprite? Pressed { get => _pressed; set => _pressed = value; }
    public Sprite? Selected { get => _selected; set => _selected = value; }
    public Sprite? Disabled { get => _disabled; set => _disabled = value; }

    public Sprite? For(Look look) => look switch
    {
        Look.Highlighted => _highlighted,
        Look.Pressed => _pressed,
        Look.Selected => _selected,
        Look.Disabled => _disabled,
        _ => null,
    };
}

/// <summary>The names of the triggers that an animated control sets.</summary>
public sealed class LookTriggerNames
{
    [Authored] string _normal = "Normal", _highlighted = "Highlighted", _pressed = "Pressed", _selected = "Selected", _disabled = "Disabled";

    public string For(Look look) => look switch
    {
        Look.Highlighted => _highlighted,
        Look.Pressed => _pressed,
        Look.Selected => _selected,
        Look.Disabled => _disabled,
        _ => _normal,
    };
}
