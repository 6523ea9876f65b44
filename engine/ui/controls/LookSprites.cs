/*
 * Holds one optional sprite for each of four looks and picks the one that belongs to a given look.
 */
namespace Keel;

/// <summary>Pictures for the looks; the normal one is the image's own.</summary>
public sealed class LookSprites
{
    [Authored] Sprite? _highlighted, _pressed, _selected, _disabled;

    public Sprite? Highlighted { get => _highlighted; set => _highlighted = value; }
    public Sprite? Pressed { get => _pressed; set => _pressed = value; }
    public Sprite? Selected { get => _selected; set => _selected = value; }
    public Sprite? Disabled { get => _disabled; set => _disabled = value; }

    /// <summary>
    /// Null comes back both for a look without a case here and for one whose sprite is unset.
    /// </summary>
    public Sprite? For(Look look) => look switch
    {
        Look.Highlighted => _highlighted,
        Look.Pressed => _pressed,
        Look.Selected => _selected,
        Look.Disabled => _disabled,
        _ => null,
    };
}
