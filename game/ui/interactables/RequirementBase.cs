namespace WrackleGame;

/// <summary>A condition as an asset, with a picture: actions and the tech tree list what they need.</summary>
public abstract class RequirementBase : Asset, IIconProvider
{
    [Authored] TermRef _tooltip;

    public abstract bool IsMet();

    public abstract Sprite? GetIcon();

    public abstract bool TryGetAmount(out int amount);

    public virtual string GetTooltip(TooltipBuilder tooltipBuilder) => _tooltip.Text;
}
