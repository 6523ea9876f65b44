namespace WrackleGame;

/// <summary>A tool that places one kind of building. It is told which before it is taken up.</summary>
public abstract class BuildableCursorProperties : CursorProperties
{
    [Authored] protected VisualPrefabPreviewSettings _previewSettings = null!;
    /// <summary>For a click while the preview is red.</summary>
    [Authored] SoundEvent? _refusedSound;

    protected virtual CtlmapAction KeepBuilding { get; } = new(CtlmapConsts.Action.Continuous_Building, new("Hint_KeepBuilding"));

    /// <summary>The template of the building being placed.</summary>
    protected Buildable _buildable = null!;
    protected int _visualIndex = -1;

    [OnlyAlive] protected static BuildablePreviewTooltip? Tooltip => BuildablePreviewTooltip.Instance;

    /// <param name="visualIndex">One that names no look of the building draws one.</param>
    public virtual void Initialize(Buildable buildable, int visualIndex) =>
        (_buildable, _visualIndex) = (buildable, buildable.ReturnVisualIndex(visualIndex));

    public override void Activate()
    {
        UIManager.AddCtlmapActionInfoToContext(this, Interact, KeepBuilding, Cancel);
        if (_buildable.Exists()) GameManager.WorldManager?.ShowConstructionBorder(true);
        else Log.Error($"Tried activating construction cursor properties {Name} while they were not initialized yet. "
            + "Returning early...", this);
    }

    public override void DeactivateImmediately()
    {
        GameManager.WorldManager?.ShowConstructionBorder(false);
        VisualBoundary.Display(false);
        Tooltip?.DisableTooltip();
        UIManager.DisableCtlmapActionInfoContext(this);
    }

    /// <summary>What the town must have in store for one placement.</summary>
    public virtual CountedItemProperty[] ReturnRequiredResources(BuildableProperties buildableProperties) =>
        buildableProperties.RequiredResources;

    /// <summary>Whether the player clicked on a place that will do. A click elsewhere only sounds.</summary>
    protected bool GetInteract(bool canBePlaced)
    {
        if (!GetInteract()) return false;
        if (!canBePlaced) AudioManager.Play(_refusedSound);
        return canBePlaced;
    }
}
