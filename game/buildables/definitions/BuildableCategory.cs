/*
 * Holds the icon, name and colour that present one category, and names the panel that opens for
 * it.
 */
namespace WrackleGame;

/// <summary>A drawer of the build menu.</summary>
public sealed class BuildableCategory : Asset, IPanelContext
{
    [Authored] Sprite? _iconSprite;
    [Authored] TermRef _name;
    [Authored] Color _uiColor = Color.Black;

    public Sprite? IconSprite => _iconSprite;
    public new TermRef Name => _name;
    public Color UIColor => _uiColor;
    public PanelID PanelID => PanelID.BuildableCreation;
}
