namespace WrackleGame;

/// <summary>Something on a landmark that a drifter walks up to. One that no action has taken up by its start is hidden.</summary>
public abstract class LandmarkInteractable : Component, ITooltipProvider
{
    [Authored] public Target Target = null!;

    OutlineRendererComponent? _outlineRenderer;

    public bool IsInteractable { get; set; }

    public SelectionLink? SelectionLink { get; private set; }

    protected override void OnCreated()
    {
        _outlineRenderer = GetInChildren<OutlineRendererComponent>();
        if ((SelectionLink = GetInChildren<SelectionLink>()) is not { } link) return;
        link.SetObjectToSelect(SceneObject, ObjectType.Buildable);
        link.OnShowTooltip.Add(OnShowTooltip);
        link.OnDeselected.Add(OnDeselected);
    }

    protected override void OnStarted()
    {
        if (!IsInteractable) SceneObject.SetActive(false);
        else if (!Target.PrimaryMarker.Exists())
            Log.Error($"Target '{this.HierarchyPathToString()}' has no PrimaryMarker set", this);
        else if (!Target.PrimaryMarker.AddToConstructionGraph())
            Log.Error($"LandmarkInteractable '{Name}' could not add Primary marker with path "
                + $"'{Target.HierarchyPathToString()}' to the construction graph!", this);
    }

    public virtual void Initialize(LandmarkBehaviour landmarkBehaviour) { }

    public virtual bool Validate() => true;

    public virtual string GetTooltip(TooltipBuilder tooltipBuilder) => nameof(LandmarkInteractable);

    void OnShowTooltip() => TooltipPanel.ShowTooltip(this, delayed: true);

    void OnDeselected() => _outlineRenderer.OrNull()?.ResetHighlightOutline();
}

/// <summary>The foot of a tower, from whose gallery the sea around can be charted.</summary>
public sealed class LandmarkLookout : LandmarkInteractable
{
    /// <summary>From the foot to the tower's door.</summary>
    public List<Transform> Steps => Model.Anchors("step");

    /// <summary>Where whoever has gone in at the door comes out, with the tower before them.</summary>
    [OnlyAlive] public Transform Gallery => Model.Find("gallery")!;

    ModelView Model => this.GetInParents<LandmarkLayout>()!.Model;
}

public sealed class LandmarkTerraformer : LandmarkInteractable
{
    [Authored] Weather? _weather;

    /// <summary>What the landmark brings.</summary>
    public Weather? Weather => _weather;
}
