namespace WrackleGame;

/// <summary>Floats above what is being placed: what it costs, and why it can't go there.</summary>
public sealed class BuildablePreviewTooltip : UiElement
{
    /// <summary>The tooltip's height above the preview, in the world.</summary>
    [Authored] public float VerticalOffset = 5;
    [Authored] ChildBehaviourCache<BuildableTooltipItemSlot> _slots = null!;
    [Authored] SceneObject _costs = null!, _overlappingIcon = null!;
    [Authored] Label _reason = null!;
    [Authored] CanvasGroup _group = null!;

    PlaceableProperties? _kind;
    int _amount = 1, _explainedIn;
    (PlacementFault Fault, Polygon? InTheWay, string? Name) _explained = (PlacementFault.None, null, null);

    [OnlyAlive] public static BuildablePreviewTooltip? Instance => GameManager.UIManager?.BuildablePreviewTooltip;

    /// <summary>Why the preview is red; none while it is green.</summary>
    public string? Reason => _reason.SceneObject.ActiveInHierarchy ? _reason.Text : null;

    public bool IsOverlapping => _overlappingIcon.ActiveSelf;

    protected override void OnEnabled() => Community.PlayerCommunity?.Inventory.InventoryUpdatedEvent.Add(UpdateSlots);

    protected override void OnLateFrame()
    {
        // A reason lasts as long as a tool repeats it, so that no tool has to take it away.
        if (_explainedIn != Frame.Number) SetFault(PlacementFault.None);
        var isPointerElsewhere = WrackleInputManager.IsPointerOverUI && !WrackleInputManager.IsTouch;
        _group.Alpha = isPointerElsewhere || WrackleInputManager.Front >= Front.Window ? 0 : 1;
    }

    protected override void OnDisabled() => Community.PlayerCommunity?.Inventory.InventoryUpdatedEvent.Remove(UpdateSlots);

    public void EnableTooltip(PlaceableProperties kind, int amount)
    {
        _kind = kind;
        SceneObject.SetActive(true);
        SetBuildableAmount(amount);
    }

    public void DisableTooltip()
    {
        _kind = null;
        UpdateSlots();
        SetFault(PlacementFault.None);
    }

    /// <summary>
    /// Shows a fault, or that there is none, for this frame. Without a cost the tooltip shows only while there is a fault.
    /// </summary>
    /// <param name="name">Of what the fault lies with, or the room that is lacking.</param>
    /// <param name="isBelow">What is aimed at reaches up from there.</param>
    public void Explain(Vector3 position, PlacementFault fault, Polygon? inTheWay = null, string? name = null,
        bool isBelow = false)
    {
        _explainedIn = Frame.Number;
        SetFault(CursorManager.HasJustDone ? PlacementFault.None : fault, inTheWay, name);
        // At the calm sea's height: a label that rode the waves would never stand still.
        if (SceneObject.ActiveSelf) SetLocation(position.Leveled(), isBelow);
    }

    /// <summary>Sets how many are placed at once.</summary>
    public void SetBuildableAmount(int amount)
    {
        _amount = amount;
        UpdateSlots();
    }

    /// <summary>
    /// Puts the tooltip on one side of the preview, or on the other or beside that where it would cover a board of the screen.
    /// </summary>
    void SetLocation(Vector3 position, bool isBelow)
    {
        if (CameraController.MainCamera is not { } camera || Transform.Parent is not RectTransform area) return;
        var (above, below) = ((OnScreen(VerticalOffset), 0f), (OnScreen(-VerticalOffset), -RectTransform.Height));
        var (first, second) = isBelow ? (below, above) : (above, below);
        var half = RectTransform.Width / 2;
        foreach (var aside in (ReadOnlySpan<float>)[0, half, -half])
            foreach (var (place, lift) in (ReadOnlySpan<(Vector2, float)>)[first, second])
            {
                RectTransform.PlaceWithin(area, place, new(aside, lift));
                if (!RectTransform.IsOnBoard()) return;
            }
        RectTransform.PlaceWithin(area, first.Item1, new(0, first.Item2));

        Vector2 OnScreen(float offset) => camera.WorldToScreen(position + Vector3.UnitY * offset).AsVector2();
    }

    public void SetOverlapping(bool isOverlapping) => _overlappingIcon.SetActive(isOverlapping);

    void SetFault(PlacementFault fault, Polygon? inTheWay = null, string? name = null)
    {
        var hasFault = fault != PlacementFault.None;
        SceneObject.SetActive(hasFault || _kind is { RequiredResources.Length: > 0 });
        if ((fault, inTheWay, name) == _explained) return;
        _explained = (fault, inTheWay, name);
        SetOverlapping(fault == PlacementFault.Obstructed);
        _reason.SceneObject.SetActive(hasFault);
        if (!hasFault) return;
        name ??= OwnerOf(inTheWay)?.Name;
        var term = fault != PlacementFault.Obstructed ? $"Placing_{fault}"
            : name is not null ? "Placing_ObstructedBy"
            : IsBerth(inTheWay) ? "Placing_ObstructsBerth"
            : "Placing_Obstructed";
        _reason.Text = Texts.Get(term).Replace("%NAME%", name, StringComparison.Ordinal)
            + BuildableSettings.Current.ReturnResearchAgainst(fault);
    }

    [OnlyAlive]
    static Buildable? OwnerOf(Polygon? outline) => Community.PlayerCommunity?.Buildables
        .Find(building => building.BlockingPolygon == outline || building.OutlinePolygon == outline);

    // Its boat may be out, so the water looks free.
    static bool IsBerth(Polygon? outline) => outline is not null
        && Community.PlayerCommunity?.ReturnAllMooringPoints(onlyAvailable: false)
            .Exists(berth => berth.BerthOutline == outline) is true;

    void UpdateSlots()
    {
        var costs = _kind?.RequiredResources ?? [];
        _costs.SetActive(costs.Length > 0);
        _slots.Reset();
        foreach (var cost in costs) _slots.Get(true).Initialize(cost, showAvailable: false, _amount);
        _slots.Trim();
    }
}
