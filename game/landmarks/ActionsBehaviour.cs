namespace WrackleGame;

/// <summary>A landmark at which something can be done. It passes its life on to its actions and sums up their states.</summary>
public sealed partial class ActionsBehaviour : LandmarkBehaviour, IPanelContext, IWorldMapMarkerTarget
{
    /// <summary>What can be done there, in the order of the panel.</summary>
    [Authored] LandmarkAction[] _actions = [];
    /// <summary>What is said of a place that was known for those who waited there, once they have left.</summary>
    [Authored] TermRef _desertedDescription;

    LandmarkAction? _markerAction;

    /// <summary>The landmark's own copies of its actions; empty in a definition.</summary>
    public List<LandmarkAction> Actions { get; } = [];

    public PanelID PanelID => PanelID.LandmarkPanel;

    /// <summary>The picture of the marker on the chart.</summary>
    public Sprite? Icon => _markerAction?.Icon;

    public Vector3 LocalPosition => Landmark.OrNull()?.Transform.Position ?? Vector3.Zero;

    /// <summary>How far drifters get on the way that was chosen for the work that the marker shows.</summary>
    float IWorldMapMarkerTarget.Reach => _markerAction is { UseBoat: true }
        ? GameplaySettings.ReturnInteractionRadius()
        : GameplaySettings.ReturnSwimmingRadius();

    public bool IsInRadius(Predicate<Vector3> test) => Landmark.Exists() && Landmark.IsInRadius(test);

    public override void Initialize()
    {
        base.Initialize();
        Actions.Clear();
        foreach (var definition in _actions)
        {
            RequiresScouting |= definition is LandmarkActionScout or LandmarkActionRevealMap;
            var action = definition.Copy();
            action.Initialize(this);
            Actions.Add(action);
        }
    }

    public override void Restore(LandmarkPersistentData landmarkPersistentData)
    {
        base.Restore(landmarkPersistentData);
        foreach (var action in Actions) action.Restore(landmarkPersistentData);
        landmarkPersistentData.Behaviour?.RestoreCompletion(this);
    }

    public override bool RequiresPersistence() => Landmark.Exists() || Actions.Exists(action => action.RequiresPersistence);

    public override void SpawnLandmark(Vector3 position, Quaternion rotation, Transform? parent)
    {
        base.SpawnLandmark(position, rotation, parent);
        foreach (var action in Actions) action.OnLandmarkSpawned(null);
    }

    public override Landmark RestoreLandmark(LandmarkPersistentData data, Vector3 position,
        Quaternion rotation, Transform? parent)
    {
        var landmark = base.RestoreLandmark(data, position, rotation, parent);
        data.Behaviour?.Restore(this);
        return landmark;
    }

    public override void OnLandmarkSpawnedOrRestored()
    {
        foreach (var action in Actions) action.UpdatedEvent.Add(OnActionUpdated);
        if (Actions.Exists(action => action.State == ILandmarkActionStates.Active)) UpdateMarkerAction();
    }

    public override void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        base.SetPositionAndRotation(position, rotation);
        foreach (var action in Actions.ToArray()) action.EndOutOfReach();
    }

    // The work ends first: an item that is still promised to a drifter would stay reserved in the landmark's record for good.
    public override void Evacuate()
    {
        if (!Landmark.Exists()) return;
        foreach (var action in Actions.ToArray()) action.Abandon();
        base.Evacuate();
    }

    public override void DestroyLandmark()
    {
        base.DestroyLandmark();
        foreach (var action in Actions)
        {
            action.UpdatedEvent.Remove(OnActionUpdated);
            action.Uninitialize();
        }
    }

    public override bool DispatchInteractableEvent()
    {
        if (!base.DispatchInteractableEvent()) return false;
        foreach (var action in Actions) GameEventDispatcher.Dispatch(action.InteractableEventType);
        return true;
    }

    public override void CountItems(InventoryAuditor auditor, Landmark landmark)
    {
        foreach (var definition in _actions) definition.CountItems(auditor, landmark);
    }

    public override void OnSelected(bool playSound)
    {
        foreach (var action in Actions) action.OnLandmarkSelected();
        FinalUpdate.RegisterEndOfFrameOneShot(TryOpenLandmarkPanel);
    }

    public override void OnDeselected() => GameManager.UIManager?.ClosePanel(PanelID);

    protected override void BeginInteraction() =>
        throw new NotSupportedException("A landmark with actions is worked through its panel, not by a drifter's visit.");

    void TryOpenLandmarkPanel()
    {
        if (IsSelected()) GameManager.UIManager?.DisplayPanel(this);
    }

    void OnActionUpdated(ILandmarkAction action)
    {
        UpdatedEvent.Raise(this, action);
        UpdateMarkerAction();
    }

    void UpdateMarkerAction()
    {
        _markerAction = Actions.Where(action => action.State == ILandmarkActionStates.Active)
            .MaxBy(action => action.MarkerPriority);
        if (_markerAction is null) WorldMapManager.DestroyMarker(this);
        else WorldMapManager.InstantiateMarker(this);
    }
}
