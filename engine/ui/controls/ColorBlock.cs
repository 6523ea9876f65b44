/*
 * Keeps a tint for each look of a control, and a fade time beside them. Callers ask For with the
 * look to be shown and get the matching tint.
 */
namespace Keel;

/// <summary>Tints for the five looks.</summary>
public sealed class ColorBlock
{
    /// <summary>
    /// By default highlighted and selected share one light grey, and disabled is the grey of
    /// pressed at half opacity.
    /// </summary>
    [Authored] Color _normal = Color.White, _highlighted = new(0.93f, 0.93f, 0.93f), _pressed = new(0.78f, 0.78f, 0.78f),
        _selected = new(0.93f, 0.93f, 0.93f), _disabled = new(0.78f, 0.78f, 0.78f, 0.5f);
    [Authored] float _fadeSeconds = 0.08f;

    public Color Normal { get => _normal; set => _normal = value; }
    public Color Highlighted { get => _highlighted; set => _highlighted = value; }
    public Color Pressed { get => _pressed; set => _pressed = value; }
    public Color Selected { get => _selected; set => _selected = value; }
    public Color Disabled { get => _disabled; set => _disabled = value; }
    public float FadeSeconds { get => _fadeSeconds; set => _fadeSeconds = value; }

    /// <summary>
    /// A look without a case of its own gets the normal tint, so a new look needs a case here to
    /// differ.
    /// </summary>
    public Color For(Look look) => look switch
    {
        Look.Highlighted => _highlighted,
        Look.Pressed => _pressed,
        Look.Selected => _selected,
        Look.Disabled => _disabled,
        _ => _normal,
    };
}
