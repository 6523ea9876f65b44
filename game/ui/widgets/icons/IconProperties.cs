namespace WrackleGame;

/// <summary>A picture with its tooltip text, for things that have no definition of their own.</summary>
public sealed class IconProperties : Asset, IIconProvider
{
    [Authored] Sprite _sprite = null!;
    [Authored] TermRef _tooltipText;

    public Sprite Sprite => _sprite;
    public TermRef TooltipText => _tooltipText;

    Sprite? IIconProvider.GetIcon() => _sprite;

    string ITooltipProvider.GetTooltip(TooltipBuilder tooltipBuilder) => _tooltipText.Text;
}
