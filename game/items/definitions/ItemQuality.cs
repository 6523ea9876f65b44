/*
 * Describes a quality by authored data; ItemSettings.SortByQuality ranks kinds by Value.
 */
namespace WrackleGame;

public sealed class ItemQuality : Asset
{
    [Authored] TermRef _name;
    [Authored] Color _color = new(0, 1, 0);
    [Authored] Color _labelColor = new(0, 1, 0);
    [Authored] Sprite? _icon;
    [Authored] int _value;

    /// <summary>
    /// Hides the inherited Name, which is still read through an Asset reference.
    /// </summary>
    public new TermRef Name => _name;
    public Color Color => _color;
    public Color LabelColor => _labelColor;
    public Sprite? Icon => _icon;

    /// <summary>The rank: higher is better.</summary>
    public int Value => _value;
}
