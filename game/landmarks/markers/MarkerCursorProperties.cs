/*
 * Lets the player drop buoys that send drifters after floating goods, with one subclass for boats
 * and one for swimmers. Activate shows the range and the circle, and DeactivateImmediately takes
 * them down. In between, UpdateCursor reads the size buttons, finds the water under the pointer
 * and asks FindRefusal, whose answer drives cursor, circle, tooltip and placement alike. A dropped
 * buoy gets its work through StartProject, which also serves a buoy restored without its project.
 * Size and crew for the next buoy are kept per tool and per scene in Last.
 */
namespace WrackleGame;

/// <summary>A tool with which the player drops markers of one kind. The next one gets the last one's size and crew.</summary>
public abstract class MarkerCursorProperties : CursorProperties
{
    const float RayLength = 1000;

    // Not in the tool, which outlives the town: the next town's first buoy is the usual one.
    static readonly PerScene<Dictionary<MarkerCursorProperties, (int Size, int Crew)>> Last = new(() => []);

    [Authored] public Marker MarkerPrefab = null!;
    [Authored] ProjectProperties _projectProperties = null!;

    /// <summary>An item counts only when its kind has all of these.</summary>
    [Authored] public Item.Tags AllowedItemTags;
    /// <summary>
    /// This and the size below are read only while Last has no entry for this tool.
    /// </summary>
    [Authored] int _initialAgentLimit = 3;
    [Authored] int _initialRadiusIntervalIndex = 1;

    /// <summary>The least and the most.</summary>
    [Authored] Vector2 _radiusRange;
    /// <summary>
    /// Sizes are counted from 0, so 3 gives the indices 0, 1 and 2.
    /// </summary>
    [Authored, Limit(2)] int _radiusIntervalAmount = 3;

    /// <summary>Of the water under the buoy itself.</summary>
    [Authored] public int RequiredClearance = 2;
    [Authored] WorldAction _decreaseRadiusAction = new(CtlmapConsts.Action.Decrease_Buoy_Radius, new("Marker_Smaller"));
    [Authored] WorldAction _increaseRadiusAction = new(CtlmapConsts.Action.Increase_Buoy_Radius, new("Marker_Larger"));
    [Authored] Color _okColor = new(0, 1, 0, 1), _errorColor = new(1, 0, 0, 1);
    [Authored] Color _outsideSwimmingRangeHighlighterColor = new(0, 0, 1, 1);
    [Authored] public Sprite? AgentIconSprite;
    [Authored] public TermRef Title;

    /// <summary>Why no buoy can be dropped: there is nothing free that it can fetch, it is too far, or not open water.</summary>
    [Authored] TermRef _allItemsBeingSalvaged = new("Marker_NothingFree"), _outOfRange = new("Marker_TooFar");
    [Authored] TermRef _noOpenWater = new("Marker_NoOpenWater");
    [Authored] SoundEvent? _audioOnCreation, _audioOnIncrease, _audioOnDecrease, _audioOnRefusal;
    [Authored] public SoundEvent? AudioOnSelect;

    /// <summary>A gamepad has one button for all sizes: after the largest comes the smallest.</summary>
    readonly WorldAction _nextRadiusAction = new(CtlmapConsts.Action.Button_X, new("Marker_NextSize"))
    {
        ActiveFlags = InputFlags.Joystick,
        InfoBarFlags = InputFlags.Joystick,
    };
    CircleWaveHighlighter? _markerRangeHighlighter;
    /// <summary>
    /// Keeps the last point on the water, so off the water the circle stays there, in the error
    /// colour.
    /// </summary>
    Vector3 _cursorPosition;

    public int RadiusIntervalIndex => Next.Size;
    public int RadiusIntervalAmount => _radiusIntervalAmount;
    public Vector2 RadiusRange => _radiusRange;
    public Color OkColor => _okColor;
    public Color OutOfRangeColor => _outsideSwimmingRangeHighlighterColor;

    /// <summary>How far from the town its drifters go.</summary>
    public abstract float Range { get; }

    float Radius => ReturnIntervalRadius(RadiusIntervalIndex);

    (int Size, int Crew) Next
    {
        // A missing entry is not stored here. The setters copy the whole pair, so with initial
        // values of 1 and 3 a first SetAgentLimit(5) stores size 1 and crew 5.
        get => Last.Value.GetValueOrDefault(this, (_initialRadiusIntervalIndex, _initialAgentLimit));
        set => Last.Value[this] = value;
    }

    public abstract void ShowPlacementRange();

    public abstract void HidePlacementRange();

    public abstract bool ReturnIsInWorldManagerRadius(Vector3 position);

    public override void Activate()
    {
        // Comes before the circles are shown, since the panel of a selected buoy may hide them as
        // it closes.
        if (Selector.SelectedType == ObjectType.Marker) Selector.DeselectAll();
        ShowPlacementRange();
        var id = PrefabManager.PrefabId.MarkerRangeHighlighter;
        if (GameManager.PrefabManager is { } prefabs && prefabs.TryGetInstance(id, out _markerRangeHighlighter))
        {
            _markerRangeHighlighter.SceneObject.SetActive(true);
            _markerRangeHighlighter.Initialize(Radius, Range, CursorManager.BuildingPosition, _okColor, OutOfRangeColor);
        }
        else Log.Error("Marker range highlighter could not be initialized", this);
        Community.PlayerCommunity?.ShowMarkerHighlights(true);
        UIManager.AddCtlmapActionInfoToContext(
            this, _decreaseRadiusAction, _increaseRadiusAction, _nextRadiusAction, Interact, Cancel);
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        if (_decreaseRadiusAction.GetButtonDown()) ChangeRadiusInterval(-1);
        if (_increaseRadiusAction.GetButtonDown()) ChangeRadiusInterval(1);
        // With three sizes the index goes 0, 1, 2, and from 2 the step is -2, which leads back to
        // 0 and plays the sound for a smaller circle.
        if (_nextRadiusAction.GetButtonDown())
            ChangeRadiusInterval(RadiusIntervalIndex < _radiusIntervalAmount - 1 ? 1 : -RadiusIntervalIndex);
        var isOverWater = Physics.Raycast(cursor.Ray, RayLength, (int)WorldLayers.Water, out var hit);
        if (isOverWater) _cursorPosition = hit.Point.Leveled();
        using var items = ListPool<Item>.Get();
        var refusal = isOverWater ? FindRefusal(_cursorPosition, items) : _noOpenWater;
        Cursor = refusal.IsEmpty ? DefaultCursor : CursorState.NoMove;
        // With the pointer off the world, the circle takes the error colour even where a buoy
        // could be dropped.
        ShowCircle(refusal.IsEmpty && !WrackleInputManager.IsPointerOffWorld);
        ShowItems(items, refusal);
        if (!GetInteract()) return;
        // A successful drop also puts the tool away. With a refusal no placement is tried, and a
        // placement that yields no buoy sounds like a refusal and leaves the tool in hand.
        if (refusal.IsEmpty && TryToPlaceMarker(_cursorPosition).Exists()) cursor.Deactivate(cancelled: false);
        else AudioManager.PlayOneShot(_audioOnRefusal);
    }

    public override void DeactivateImmediately()
    {
        TooltipPanel.Instance?.HideItemTooltip();
        HidePlacementRange();
        _markerRangeHighlighter.OrNull()?.SceneObject.SetActive(false);
        _markerRangeHighlighter = null;
        UIManager.DisableCtlmapActionInfoContext(this);
        Community.PlayerCommunity?.ShowMarkerHighlights(false);
    }

    public void ChangeRadiusInterval(int direction)
    {
        SetRadiusIntervalIndex(RadiusIntervalIndex + direction);
        AudioManager.PlayOneShot(direction < 0 ? _audioOnDecrease : _audioOnIncrease);
    }

    /// <summary>
    /// The clamp lets callers step past either end: with three sizes, 3 becomes 2 and -1 becomes 0.
    /// </summary>
    public void SetRadiusIntervalIndex(int radiusIntervalIndex) =>
        Next = Next with { Size = Math.Clamp(radiusIntervalIndex, 0, _radiusIntervalAmount - 1) };

    public void SetAgentLimit(int agentLimit) => Next = Next with { Crew = agentLimit };

    public float ReturnIntervalRadius(int intervalIndex) =>
        Marker.ReturnIntervalRadius(_radiusRange, intervalIndex, _radiusIntervalAmount);

    /// <summary>Appends the pieces in a circle that this kind of buoy reaches.</summary>
    public void FindWrackle(Vector3 center, float radius, List<Wrackle> pieces)
    {
        // Both tests must hold, so a circle that juts out over the edge of the range leaves out
        // what floats beyond it.
        foreach (var piece in GameManager.WorldManager!.WrackleInWorld)
            if (piece.Position.IsInRangeXZ(center, radius) && ReturnIsInWorldManagerRadius(piece.Position)) pieces.Add(piece);
    }

    /// <summary>Appends what is free there for the next buoy; false when the list stays empty.</summary>
    public bool TryReturnItemsInRange(Vector3 position, List<Item> itemsInRange)
    {
        using var pieces = ListPool<Wrackle>.Get();
        FindWrackle(position, Radius, pieces);
        // Reserved items are left out, so a circle full of goods that others are already fetching
        // counts as having nothing free.
        foreach (var piece in pieces)
            if (IsOpenAt(piece.Position))
                piece.Inventory.ReturnItemsWithTags(AllowedItemTags, itemsInRange, includeReserved: false);
        // Counts whatever the list held before, too, so the answer speaks for this circle only if
        // the list came in empty.
        return itemsInRange.Count > 0;
    }

    /// <summary>None where the tool refuses it.</summary>
    [OnlyAlive]
    public Marker? TryToPlaceMarker(Vector3 position)
    {
        using var items = ListPool<Item>.Get();
        if (!FindRefusal(position, items).IsEmpty) return null;
        var marker = MarkerPrefab.Instantiate(position, Quaternion.Identity, GameManager.WorldManager!.WorldParent);
        marker.Initialize(RadiusIntervalIndex, this);
        StartProject(marker);
        marker.Plop();
        AudioManager.PlayOneShot(_audioOnCreation);
        return marker;
    }

    public void StartProject(Marker marker)
    {
        // The crew is the tool's present setting, also for a restored buoy that has no project.
        var project = new Project(_projectProperties, marker.SceneObject, marker) { AssignmentLimit = Next.Crew };
        // Linked before it is queued, so that whoever takes it from the queue finds buoy and
        // project already joined.
        marker.LinkProject(project);
        marker.Community.QueueProject(project);
    }

    /// <param name="free">Gets what the buoy would find there.</param>
    TermRef FindRefusal(Vector3 position, List<Item> free)
    {
        // Searched first, even out of range, since UpdateCursor shows the goods beside the
        // refusal.
        var isUseful = TryReturnItemsInRange(position, free);
        // The first reason that holds wins: range, then free goods, then room. An empty TermRef
        // means that the buoy may be dropped.
        return !ReturnIsInWorldManagerRadius(position) ? _outOfRange
            : !isUseful ? _allItemsBeingSalvaged
            : HasRoomAt(position) ? default : _noOpenWater;
    }

    /// <summary>Whether drifters get to what floats there. Swimmers get nearly everywhere.</summary>
    protected virtual bool IsOpenAt(Vector3 debris) => true;

    /// <summary>
    /// With 2 required, a clearance of 1 fails and 2 passes. A missing graph or node gives null,
    /// for which &gt;= is false, so the place is refused.
    /// </summary>
    bool HasRoomAt(Vector3 position) =>
        GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(position)?.Clearance >= RequiredClearance;

    void ShowCircle(bool canPlace)
    {
        if (!_markerRangeHighlighter.Exists()) return;
        _markerRangeHighlighter.SetRadius(Radius);
        _markerRangeHighlighter.Transform.Position = _cursorPosition;
        _markerRangeHighlighter.SetColor(canPlace ? _okColor : _errorColor);
    }

    static void ShowItems(List<Item> free, TermRef refusal)
    {
        if (TooltipPanel.Instance is not { } tooltip) return;
        if (WrackleInputManager.IsPointerOverUI || WrackleInputManager.Front >= Front.Window)
        {
            tooltip.HideItemTooltip();
            return;
        }
        // The global auditor is shared, so the count is made right before the tooltip is given it.
        // With nothing free the tooltip gets null and only the refusal's text.
        InventoryAuditor.Global.CountItems(free);
        tooltip.DisplayItemTooltip(free.Count > 0 ? InventoryAuditor.Global : null, refusal.Text);
    }
}

/// <summary>
/// Goes by the boats' radius and passes over goods on a node of clearance 0. A missing graph or
/// node counts as open here, while in HasRoomAt it means a refusal.
/// </summary>
public sealed class BoatMarkerCursorProperties : MarkerCursorProperties
{
    public override float Range => GameplaySettings.ReturnInteractionRadius();

    public override void ShowPlacementRange() => GameManager.WorldManager?.ShowBoatRange();

    public override void HidePlacementRange() => GameManager.WorldManager?.HideBoatRange();

    public override bool ReturnIsInWorldManagerRadius(Vector3 position) => WorldManager.IsInBoatRadius(position);

    /// <summary>A town may have sailed right over it.</summary>
    protected override bool IsOpenAt(Vector3 debris) =>
        GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(debris) is not { Clearance: 0 };
}

/// <summary>
/// Keeps the inherited IsOpenAt, so goods count whatever the clearance under them; the buoy itself
/// still needs RequiredClearance.
/// </summary>
public sealed class SwimmingMarkerCursorProperties : MarkerCursorProperties
{
    public override float Range => GameplaySettings.ReturnSwimmingRadius();

    public override void ShowPlacementRange() => GameManager.WorldManager?.ShowSwimmingRange();

    public override void HidePlacementRange() => GameManager.WorldManager?.HideSwimmingRange();

    public override bool ReturnIsInWorldManagerRadius(Vector3 position) => WorldManager.IsInSwimmingRadius(position);
}
