/*
 * Labels and colours a category: Color fills enabled slots, LabelColor tints the tooltip's
 * category line.
 */
namespace WrackleGame;

/// <summary>The category under which kinds are shown.</summary>
public sealed class ItemType : Asset
{
    [Authored] Color _color = Color.White;
    [Authored] Color _labelColor = Color.White;
    [Authored] TermRef _name;
    [Authored] Sprite? _icon;

    public Color Color => _color;
    public Color LabelColor => _labelColor;
    public new TermRef Name => _name;
    public Sprite? Icon => _icon;
}
