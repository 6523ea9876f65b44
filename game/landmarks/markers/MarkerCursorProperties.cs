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
    [Authored] int _initialAgentLimit = 3;
    [Authored] int _initialRadiusIntervalIndex = 1;

    /// <summary>The least and the most.</summary>
    [Authored] Vector2 _radiusRange;
    [Authored, Limit(2)] int _radiusIntervalAmount = 3;

    /// <summary>Of the water under the buoy itself.</summary>
    [Authored] public int RequiredClearance = 2;
    [Authored] WorldAction _decreaseRadiusAction = new(CtlmapConsts.Action.Decrease_Buoy_Radius, new("Marker_Smaller"));
    [Authored] WorldAction _increaseRadiusAction = new(CtlmapConsts.Action.Increase_Buoy_Radius, new("Marker_Larger"));
    [Authored] Color _okColor = new(0, 1, 0, 1), _errorColor = new(1, 0, 0, 1);
    [Authored] Color _outsideSwimmingRangeHighlighterColor = new(0, 0, 1, 1);
    [Authored] public Sprite? AgentIconSprite;
    [Authored] public TermRef Title;

    /// <summary>
    /// Why no buoy can be dropped: all in the circle is for another kind of buoy, it is empty, the debris or the buoy itself is
    /// too far, or its middle isn't open water.
    /// </summary>
    [Authored] TermRef _onlyOtherKinds, _nothingToSalvage, _outOfRange, _noOpenWater;
    [Authored] TermRef _underDecks = new("Marker_UnderDecks");
    /// <summary>The debris is near enough, but not the place for the buoy.</summary>
    [Authored] TermRef _tooFarOut = new("Marker_TooFarOut");
    /// <summary>With %WHO% and %AMOUNT%.</summary>
    [Authored] TermRef _allTaken = new("Marker_AllTaken"), _someTaken = new("Marker_SomeTaken");
    [Authored] TermRef _drifters = new("Marker_Takers_Drifters"), _gulls = new("Marker_Takers_Gulls");
    [Authored] TermRef _driftersAndGulls = new("Marker_Takers_Both");
    /// <summary>Where a boat doesn't get to either, nobody should build one for it.</summary>
    [Authored] TermRef _beyondBoats = new("Marker_TooFarToSail");
    [Authored] SoundEvent? _audioOnCreation, _audioOnIncrease, _audioOnDecrease, _audioOnRefusal;
    [Authored] public SoundEvent? AudioOnSelect;

    /// <summary>A gamepad has one button for all sizes: after the largest comes the smallest.</summary>
    readonly WorldAction _nextRadiusAction = new(CtlmapConsts.Action.Button_X, new("Marker_NextSize"))
    {
        ActiveFlags = InputFlags.Joystick,
        InfoBarFlags = InputFlags.Joystick,
    };
    CircleWaveHighlighter? _markerRangeHighlighter;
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
        get => Last.Value.GetValueOrDefault(this, (_initialRadiusIntervalIndex, _initialAgentLimit));
        set => Last.Value[this] = value;
    }

    public abstract void ShowPlacementRange();

    public abstract void HidePlacementRange();

    public abstract bool ReturnIsInWorldManagerRadius(Vector3 position);

    public override void Activate()
    {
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
        if (_nextRadiusAction.GetButtonDown())
            ChangeRadiusInterval(RadiusIntervalIndex < _radiusIntervalAmount - 1 ? 1 : -RadiusIntervalIndex);
        var isOverWater = Physics.Raycast(cursor.Ray, RayLength, (int)WorldLayers.Water, out var hit);
        if (isOverWater) _cursorPosition = hit.Point.Leveled();
        var canPlace = isOverWater && CanLieAt(_cursorPosition);
        Cursor = canPlace ? DefaultCursor : CursorState.NoMove;
        using var items = ListPool<Item>.Get();
        var isUseful = TryReturnItemsInRange(_cursorPosition, items, includeReserved: false);
        ShowCircle(canPlace && isUseful && !WrackleInputManager.IsPointerOffWorld);
        ShowItems(items, canPlace);
        if (!GetInteract()) return;
        if (canPlace && TryToPlaceMarker(_cursorPosition).Exists()) cursor.Deactivate(cancelled: false);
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

    public void SetRadiusIntervalIndex(int radiusIntervalIndex) =>
        Next = Next with { Size = Math.Clamp(radiusIntervalIndex, 0, _radiusIntervalAmount - 1) };

    public void SetAgentLimit(int agentLimit) => Next = Next with { Crew = agentLimit };

    public float ReturnIntervalRadius(int intervalIndex) =>
        Marker.ReturnIntervalRadius(_radiusRange, intervalIndex, _radiusIntervalAmount);

    /// <summary>Appends the pieces in a circle that this kind of buoy reaches.</summary>
    public void FindWrackle(Vector3 center, float radius, List<Wrackle> pieces)
    {
        foreach (var piece in GameManager.WorldManager!.WrackleInWorld)
            if (piece.Position.IsInRangeXZ(center, radius) && ReturnIsInWorldManagerRadius(piece.Position)) pieces.Add(piece);
    }

    /// <summary>Appends what the next buoy would find there; false when the list stays empty.</summary>
    public bool TryReturnItemsInRange(Vector3 position, List<Item> itemsInRange, bool includeReserved)
    {
        using var pieces = ListPool<Wrackle>.Get();
        FindWrackle(position, Radius, pieces);
        foreach (var piece in pieces)
            if (IsOpenAt(piece.Position)) piece.Inventory.ReturnItemsWithTags(AllowedItemTags, itemsInRange, includeReserved);
        return itemsInRange.Count > 0;
    }

    /// <summary>None unless a buoy can lie there and something in the circle is still to be had.</summary>
    [OnlyAlive]
    public Marker? TryToPlaceMarker(Vector3 position)
    {
        using var items = ListPool<Item>.Get();
        if (!CanLieAt(position) || !TryReturnItemsInRange(position, items, includeReserved: false)) return null;
        var marker = MarkerPrefab.Instantiate(position, Quaternion.Identity, GameManager.WorldManager!.WorldParent);
        marker.Initialize(RadiusIntervalIndex, this);
        StartProject(marker);
        marker.Plop();
        AudioManager.PlayOneShot(_audioOnCreation);
        return marker;
    }

    public void StartProject(Marker marker)
    {
        var project = new Project(_projectProperties, marker.SceneObject, marker) { AssignmentLimit = Next.Crew };
        marker.LinkProject(project);
        marker.Community.QueueProject(project);
    }

    /// <summary>
    /// Why the next buoy would find nothing there. Nobody is sent nearer to what this kind never fetches. The circle may reach
    /// farther than the drifters do, so what lies too far off is named: the place that one points at may be near enough.
    /// </summary>
    string ReturnRefusal(Vector3 position)
    {
        using var hidden = ListPool<Item>.Get();
        using var distant = ListPool<Item>.Get();
        using var others = ListPool<Item>.Get();
        var otherTags = (Item.Tags.SalvageMarker | Item.Tags.FishMarker) & ~AllowedItemTags;
        foreach (var piece in GameManager.WorldManager!.WrackleInWorld)
        {
            if (!piece.Position.IsInRangeXZ(position, Radius)) continue;
            var isInReach = ReturnIsInWorldManagerRadius(piece.Position);
            piece.Inventory.ReturnItemsWithTags(AllowedItemTags, isInReach ? hidden : distant, true);
            piece.Inventory.ReturnItemsWithTags(otherTags, others, true);
        }
        if (hidden.Count > 0) return About(hidden, _underDecks);
        if (distant.Count > 0) return About(distant, ReturnOutOfRange(distant[0].Owner!.Transform.Position));
        return (others.Count > 0 ? _onlyOtherKinds
            : ReturnIsInWorldManagerRadius(position) ? _nothingToSalvage : ReturnOutOfRange(position)).Text;

        static string About(List<Item> items, TermRef refusal) =>
            $"<b>{ItemHelper.ListNames(items.Select(item => item.Properties))}:</b> {refusal.Text}";
    }

    /// <summary>Why no buoy of this kind serves what floats out there.</summary>
    public TermRef ReturnOutOfRange(Vector3 position) => WorldManager.IsInBoatRadius(position) ? _outOfRange : _beyondBoats;

    /// <summary>How much of it isn't free, and whose it is. Empty when all is free.</summary>
    public string TellTaken(List<Item> floating)
    {
        var taken = floating.Count(static item => item.IsReserved);
        if (taken == 0) return "";
        var byGulls = Community.PlayerCommunity!.Birds.Count(gull => gull.ReservedItem is { } item && floating.Contains(item));
        var takers = byGulls == 0 ? _drifters : byGulls == taken ? _gulls : _driftersAndGulls;
        return (taken == floating.Count ? _allTaken : _someTaken).Text
            .Replace("%WHO%", takers.Text, StringComparison.Ordinal)
            .Replace("%AMOUNT%", $"{taken}", StringComparison.Ordinal);
    }

    /// <summary>Whether drifters set out for a buoy there. Swimmers do wherever they reach the debris in its circle.</summary>
    protected virtual bool IsServedAt(Vector3 position) => true;

    /// <summary>Whether drifters get to what floats there. Swimmers get nearly everywhere.</summary>
    protected virtual bool IsOpenAt(Vector3 debris) => true;

    /// <summary>Adds what whoever sets out for the buoy should know first.</summary>
    protected virtual string WarnCrew(string text) => text;

    bool CanLieAt(Vector3 position) => IsServedAt(position) && HasRoomAt(position);

    bool HasRoomAt(Vector3 position) =>
        GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(position)?.Clearance >= RequiredClearance;

    void ShowCircle(bool canPlace)
    {
        if (!_markerRangeHighlighter.Exists()) return;
        _markerRangeHighlighter.SetRadius(Radius);
        _markerRangeHighlighter.Transform.Position = _cursorPosition;
        _markerRangeHighlighter.SetColor(canPlace ? _okColor : _errorColor);
    }

    void ShowItems(List<Item> free, bool canPlace)
    {
        if (TooltipPanel.Instance is not { } tooltip) return;
        if (WrackleInputManager.IsPointerOverUI || WrackleInputManager.IsWorldHidden)
        {
            tooltip.HideItemTooltip();
            return;
        }
        InventoryAuditor.Global.CountItems(free);
        tooltip.DisplayItemTooltip(free.Count > 0 ? InventoryAuditor.Global : null, Explain(free.Count > 0, canPlace));
    }

    /// <summary>Why no buoy can be dropped there, or who fetches the rest of what floats there.</summary>
    string Explain(bool isUseful, bool canPlace)
    {
        if (isUseful && !canPlace)
            return (IsServedAt(_cursorPosition) ? _noOpenWater : _tooFarOut).Text;
        using var floating = ListPool<Item>.Get();
        var isAnythingThere = TryReturnItemsInRange(_cursorPosition, floating, includeReserved: true);
        if (!isAnythingThere) return ReturnRefusal(_cursorPosition);
        return isUseful ? WarnCrew(TellTaken(floating)) : TellTaken(floating);
    }
}

public sealed class BoatMarkerCursorProperties : MarkerCursorProperties
{
    public override float Range => GameplaySettings.ReturnInteractionRadius();

    public override void ShowPlacementRange() => GameManager.WorldManager?.ShowBoatRange();

    public override void HidePlacementRange() => GameManager.WorldManager?.HideBoatRange();

    public override bool ReturnIsInWorldManagerRadius(Vector3 position) => WorldManager.IsInBoatRadius(position);

    /// <summary>A boat sails for the buoy, and isn't sent farther than its reach.</summary>
    protected override bool IsServedAt(Vector3 position) => ReturnIsInWorldManagerRadius(position);

    /// <summary>A town may have sailed right over it.</summary>
    protected override bool IsOpenAt(Vector3 debris) =>
        GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(debris) is not { Clearance: 0 };
}

public sealed class SwimmingMarkerCursorProperties : MarkerCursorProperties
{
    public override float Range => GameplaySettings.ReturnSwimmingRadius();

    public override void ShowPlacementRange() => GameManager.WorldManager?.ShowSwimmingRange();

    public override void HidePlacementRange() => GameManager.WorldManager?.HideSwimmingRange();

    public override bool ReturnIsInWorldManagerRadius(Vector3 position) => WorldManager.IsInSwimmingRadius(position);

    protected override string WarnCrew(string text) => FoulWater.Warn(text);
}
