namespace WrackleGame;

/// <summary>
/// What research can grant. One that no node of the tree holds is there from the start, unless its kind says no.
/// </summary>
public abstract class ResearchUnlockable : Unlockable, IIconProvider
{
    public virtual bool DefaultToUnlocked => true;

    public abstract string GetName();

    public abstract string GetDescription();

    public abstract Sprite? GetIcon();

    public virtual string GetTooltip(TooltipBuilder tooltipBuilder) => "";

    public virtual void ShowTooltip(SceneObject trigger, bool delayed) => TooltipPanel.ShowTooltip(this, delayed: true);

    public virtual void ShowTooltip(Vector2 position, bool delayed) => TooltipPanel.ShowTooltip(this, delayed);

    public virtual void HideTooltip() => TooltipPanel.HideTooltip(this);

    public override bool IsUnlocked()
    {
        if (DefaultToUnlocked && GameSettings.Installed?.TechTree.ContainsUnlockable(this) != true) return true;
        if (Community.PlayerCommunity?.Research.IsResearched(this) != true) return base.IsUnlocked();
        Unlock();
        return true;
    }
}
