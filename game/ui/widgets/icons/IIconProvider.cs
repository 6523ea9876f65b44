namespace WrackleGame;

/// <summary>Something with a picture and a tooltip.</summary>
public interface IIconProvider : ITooltipProvider
{
    Sprite? GetIcon();

    /// <summary>Those with a tooltip of a kind of their own open that one.</summary>
    void ShowTooltip(SceneObject trigger, bool delayed) => TooltipPanel.ShowTooltip(this, delayed);

    void HideTooltip() => TooltipPanel.HideTooltip(this);
}
