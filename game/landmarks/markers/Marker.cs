namespace WrackleGame;

/// <summary>A buoy that sends drifters to fetch the debris round it. It lasts as long as its project.</summary>
public partial class Marker : SceneBehaviour, IPersistentReference, ISelectable, ISalvageTarget, IPanelContext,
    IWorldMapMarkerTarget, ITooltipProvider
{
    const float SpawnHeight = -0.1f;

    /// <summary>How the view nods when the buoy is dropped.</summary>
    [Authored] public PlopProperties? PlopProperties;

    /// <summary>How the buoy itself falls and bobs up.</summary>
    [Authored] PlopProperties? _drop;
    [Authored] Sprite? _icon;

    /// <summary>Above it while nothing holds its work up: from afar the buoy itself is lost among the debris.</summary>
    [Authored] IconProperties _sign = null!;

    /// <summary>The town wants nothing of what floats here: nobody comes, and nothing is wrong.</summary>
    [Authored] PlaceableAlertProperties _restingAlert = null!;
    [Authored] WorldIconHandler _worldIconHandler = null!;
    [Authored] SelectionLink _selectionLink = null!;

    CircleWaveHighlighter? _markerRangeHighlighter;

    public Community Community { get; private set; } = null!;
    public MarkerCursorProperties MarkerCursorProperties { get; private set; } = null!;

    /// <summary>None once it has ended.</summary>
    public Project? Project { get; private set; }
    public int CurrentRadiusIntervalIndex { get; private set; }
    public float Radius { get; private set; }

    /// <summary>It went while there was still something wanted in its circle.</summary>
    public bool ManuallyRemoved { get; private set; }

    /// <summary>Out of its drifters' reach: the town has sailed on, or is built over all of its circle.</summary>
    public bool IsLeftBehind { get; private set; }
    public int PersistentIndex { get; set; } = -1;

    /// <summary>It came with a save, and was counted when the player placed it.</summary>
    public bool IsRestored { get; set; }

    /// <summary>On the chart.</summary>
    public Sprite? Icon => IsResting ? _restingAlert.UIIconProperties.Sprite : _icon;
    public Vector3 LocalPosition => Transform.Position;
    public float Reach => MarkerCursorProperties.Range;
    public ObjectType ObjectType => ObjectType.Marker;
    public PanelID PanelID => PanelID.MarkerPanel;

    protected override void OnStarted()
    {
        UpdateWrackleInRadius();
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
        GameEventDispatcher.AddListener(GameEventType.PathfindingNodeUpdated, OnWaysChanged);
        WorldMapManager.InstantiateMarker(this);
        if (!IsRestored) MarkerEvent.Dispatch(GameEventType.MarkerPlaced, this);
    }

    protected override void OnFrame()
    {
        UpdateSalvageableItemsInRadius();
        _markerRangeHighlighter.OrNull()?.Transform.Position = Transform.Position.Leveled();
        if (AllowedItemsInRadius.Count == 0) Project?.Stop(ProjectFlags.Finished);
    }

    protected override void OnDestroyed()
    {
        Community?.Markers.Remove(this);
        if (SceneObject.Scene is not { IsLoaded: true } || GameManager.IsQuittingToDesktop) return;
        if (Project is { } project)
        {
            UnlinkProject(project);
            project.Stop(ProjectFlags.Exception);
            Log.Error($"'{Name}' was destroyed while it had an active project!", this);
        }
        ManuallyRemoved |= SalvageableItemsInRadius.Count > 0;
        _markerRangeHighlighter.OrNull()?.SceneObject.Destroy();
        WorldMapManager.DestroyMarker(this);
        MarkerEvent.Dispatch(GameEventType.MarkerDestroyed, this);
    }

    /// <summary>Step 0 is the least of the range, the last step its most.</summary>
    public static float ReturnIntervalRadius(Vector2 range, int intervalIndex, int totalIntervals) =>
        totalIntervals < 2 ? range.X : range.X + (range.Y - range.X) * intervalIndex / (totalIntervals - 1);

    /// <summary>It becomes the player's, with every kind that it can take switched on.</summary>
    public void Initialize(int radiusIntervalIndex, MarkerCursorProperties properties)
    {
        (MarkerCursorProperties, CurrentRadiusIntervalIndex) = (properties, radiusIntervalIndex);
        Radius = properties.ReturnIntervalRadius(radiusIntervalIndex);
        Community = Community.PlayerCommunity!;
        Community.Markers.AddUnique(this);
        GetInChildren<PhysicsController>()?.Initialize(null, SpawnHeight);
        InitializeAllowedItemProperties();
        InitializeCircle();
        _selectionLink.SetObjectToSelect(SceneObject, ObjectType);
        _selectionLink.OnSelected.Add(OnSelected);
        _selectionLink.OnDeselected.Add(OnDeselected);
        _selectionLink.OnShowTooltip.Add(() => TooltipPanel.ShowTooltip(this, delayed: true));
    }

    public virtual bool IsInRadius(Predicate<Vector3> test) => test(LocalPosition);

    /// <summary>What it is, and what the sign above it means.</summary>
    public string GetTooltip(TooltipBuilder tooltipBuilder) => MarkerCursorProperties.Title.Text + DescribeAlerts();

    /// <summary>Why nobody sets out.</summary>
    public string DescribeAlerts() => ReturnMalfunction() is { } trouble
        ? "\n" + trouble.Describe(trouble.Alert.UIIconProperties.TooltipText.Text)
        : "";

    public void LinkProject(Project project)
    {
        (Project, project.SalvageTarget) = (project, this);
        project.FinishedEvent.Add(OnProjectFinished);
        project.MalfunctionsUpdated.Add(UpdateSign);
        UpdateSign();
    }

    /// <summary>The splash with which the player drops it.</summary>
    public void Plop()
    {
        if (CameraController.Instance.OrNull() is { } camera) PlopProperties?.Initiate(camera.Transform);
        _drop?.Initiate(Transform);
        Splash();
    }

    /// <summary>The next buoy of its kind gets the same size.</summary>
    public void SetSizeIndex(int sizeIndex)
    {
        MarkerCursorProperties.SetRadiusIntervalIndex(sizeIndex);
        CurrentRadiusIntervalIndex = MarkerCursorProperties.RadiusIntervalIndex;
        Radius = MarkerCursorProperties.ReturnIntervalRadius(CurrentRadiusIntervalIndex);
        _markerRangeHighlighter.OrNull()?.SetRadius(Radius);
        UpdateWrackleInRadius();
    }

    /// <summary>The next buoy of its kind gets the same crew, also after one that is to rest.</summary>
    public void SetAgentAmount(int amount)
    {
        Project?.AssignmentLimit = amount;
        if (amount > 0) MarkerCursorProperties.SetAgentLimit(amount);
    }

    public void ShowMarkerHighlight(bool enabled, bool selected)
    {
        if (!_markerRangeHighlighter.Exists()) return;
        var effects = GameSettings.Instance!.FXSettings;
        _markerRangeHighlighter.SceneObject.SetActive(enabled);
        if (selected) _markerRangeHighlighter.SetColor(MarkerCursorProperties.OkColor, MarkerCursorProperties.OutOfRangeColor);
        else
            _markerRangeHighlighter.SetColor(effects.MarkerNotSelectedInsideSwimmingHighlightRadiusColor,
                effects.MarkerNotSelectedOutsideSwimmingHighlightRadiusColor);
    }

    public void Remove()
    {
        ManuallyRemoved = true;
        if (Project is { } project) project.Stop(ProjectFlags.Cancelled);
        else SceneObject.Destroy();
    }

    void InitializeCircle()
    {
        var mode = MarkerCursorProperties;
        _markerRangeHighlighter = GameSettings.Instance!.FXSettings.CircleHighlighterPrefab.OrNull()?.Instantiate();
        if (!_markerRangeHighlighter.Exists()) return;
        _markerRangeHighlighter.Initialize(Radius, mode.Range, Transform.Position.Leveled(), mode.OkColor, mode.OutOfRangeColor);
        _markerRangeHighlighter.SceneObject.SetActive(false);
    }

    void OnSelected(bool playSelectionSound)
    {
        GameManager.UIManager.OrNull()?.DisplayPanel(this);
        MarkerCursorProperties.ShowPlacementRange();
        if (playSelectionSound) AudioManager.PlayOneShot(MarkerCursorProperties.AudioOnSelect);
    }

    void OnDeselected()
    {
        GameManager.UIManager.OrNull()?.ClosePanel(PanelID);
        MarkerCursorProperties.HidePlacementRange();
    }

    void OnTownheartMoved(GameEvent? gameEvent)
    {
        if (gameEvent is not MovementEvent movement) return;
        movement.ApplyMovementToTransformLocal(Transform);
        UpdateWrackleInRadius();
        // A boat might still get there, but a swimmer doesn't.
        if (AllowedItemsInRadius.Count == 0) Project?.Stop(ProjectFlags.NonInteractable);
    }

    void OnWaysChanged(GameEvent? gameEvent)
    {
        _barred.Clear();
        LeaveDeck();
    }

    /// <summary>Built or sailed over, it floats on in the nearest open water. Without any in its circle it is taken in.</summary>
    void LeaveDeck()
    {
        if (GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(Transform.Position) is not { Clearance: 0 } covered) return;
        if (!covered.TryReturnClosedNodeWithClearance(out var open, (byte)MarkerCursorProperties.RequiredClearance, (int)Radius))
        {
            IsLeftBehind = true;
            Remove();
            return;
        }
        Transform.Position = open.Center.Vector3TopDown(Transform.Position.Y);
        UpdateWrackleInRadius();
    }

    Malfunction? ReturnMalfunction() => Project?.Malfunction ?? (IsResting ? new(_restingAlert) : null);

    void UpdateSign()
    {
        _worldIconHandler.ClearAllIcons();
        _worldIconHandler.AddIcon(ReturnMalfunction()?.Alert.WorldIconProperties ?? _sign);
    }

    void OnProjectFinished(Project project, bool success)
    {
        UnlinkProject(project);
        IsLeftBehind |= project.IsLeftBehind;
        Splash();
        if (success) MarkerEvent.Dispatch(GameEventType.MarkerFinished, this);
        // Now and not at the frame's end, so that a save in between doesn't find a buoy without work.
        Community.Markers.Remove(this);
        SceneObject.Destroy();
    }

    void UnlinkProject(Project project)
    {
        project.FinishedEvent.Remove(OnProjectFinished);
        project.MalfunctionsUpdated.Remove(UpdateSign);
        Project = null;
    }

    void Splash() => EffectsManager.ActivateEffect(EffectTrigger.Splash, null, Transform.Position);
}

/// <summary>A boat takes whatever it finds; the haulers look for room later.</summary>
public sealed class BoatMarker : Marker;

/// <summary>A swimmer fetches only what the stores have room for.</summary>
public sealed class SwimmingMarker : Marker
{
    // It stays out for as long as anything in its circle is within reach.
    public override bool IsInRadius(Predicate<Vector3> test) =>
        WrackleInRadius.Exists(piece => piece.Exists() && test(piece.Position));

    protected override bool ReturnItemHasStorageSpace(Item item) => Community.Inventory.FitsItem(item);
}
