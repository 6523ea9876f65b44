namespace WrackleGame;

/// <summary>Above a card or an upgrade button: what the thing is, and what it costs beside what the town has.</summary>
public sealed class BuildableTooltip : UiElement
{
    [Authored] float _verticalOffset = 30;
    [Authored] Label _nameText = null!;
    [Authored] Label _descriptionText = null!;
    [Authored] BuildablePropertiesBar _buildableInfo = null!;
    /// <summary>Why it can't be built, or what the player should know before he builds it all the same.</summary>
    [Authored] Label _reason = null!, _warning = null!;
    [Authored] SceneObject _constructionCostsContainer = null!;
    [Authored] ChildBehaviourCache<BuildableTooltipItemSlot> _itemSlots = new();
    [Authored] BuildableTooltipMooringPointSlot _mooringPointSlot = null!;

    /// <summary>None for an upgrade: it takes the place of the old building, and so does its weight.</summary>
    IPlaceable? _newcomer;
    CountedItemProperty[] _costs = [];
    RectTransform? _trigger;

    protected override void OnEnabled() => GameEventDispatcher.AddListener(GameEventType.UIStateChanged, OnUIStateChanged);

    // Stock, berths and weight all change what it says.
    protected override void OnLateFrame() => UpdateSlots();

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.UIStateChanged, OnUIStateChanged);

    public void DisplayTooltip(IPlaceable placeable, RectTransform trigger, bool upgradeResources)
    {
        var described = upgradeResources && placeable is BuildableProperties { Upgrade: { } upgrade } ? upgrade : placeable;
        SceneObject.SetActive(true);
        EventSystem.Current?.TellFingers();
        (_nameText.Text, _descriptionText.Text) = (described.Name, described.GetDescription());
        if (described is PlaceableProperties definition) _buildableInfo.InitializeForPlacing(definition);
        else _buildableInfo.SceneObject.SetActive(false);

        (_trigger, _newcomer) = (trigger, upgradeResources ? null : described);
        _costs = (placeable as PlaceableProperties)?.ReturnTooltipRequiredResources(upgradeResources) ?? [];
        _constructionCostsContainer.SetActive(_costs.Length > 0 || described.RequiresMooringPoint);
        _mooringPointSlot.SceneObject.SetActive(described.RequiresMooringPoint);
        BuildableTooltipItemSlot.Fill(_itemSlots, _costs);
        UpdateSlots();
        PlaceBeside(trigger);
    }

    public void HideTooltip()
    {
        if (!SceneObject.ActiveSelf) return;
        GameManager.HighlightManager.OrNull()?.ClearHighlights();
        SceneObject.SetActive(false);
    }

    static (string Reason, string Warning) ReturnNotes(IPlaceable placeable)
    {
        if (placeable is DecorationProperties decoration && decoration.ExplainNoHome() is { Length: > 0 } lack) return (lack, "");
        if (placeable is not PlaceableProperties added) return ("", "");
        var shortage = ResourceManager.ExplainShortage(added.ReturnTooltipRequiredResources());
        var weight = placeable is BuildableProperties { IsTooHeavy: true }
            ? Texts.Get("Placing_TooHeavy") + BuildableSettings.Current.ReturnResearchAgainst(PlacementFault.TooHeavy)
            : "";
        string[] reasons = [shortage, weight];
        // The player may be saving up for it, but what the town can't tow has no price.
        return (string.Join('\n', reasons.Where(reason => reason != "")),
            weight == "" ? Engine.ReturnPriceWarning(added.GetPlacedWeight()) : "");
    }

    // Above the trigger; where the screen ends too soon, below it, so that it never hides the button.
    void PlaceBeside(RectTransform trigger)
    {
        RectTransform.RebuildLayout();
        var area = (RectTransform)Transform.Parent!;
        var top = EdgeOnScreen(trigger.Rect.Max.Y);
        RectTransform.PlaceWithin(area, top, new(0, _verticalOffset));
        if (Transform.Position.Y >= top.Y) return;
        RectTransform.PlaceWithin(area, EdgeOnScreen(trigger.Rect.Min.Y), new(0, -_verticalOffset - RectTransform.Height));

        Vector2 EdgeOnScreen(float height) => trigger.ToWorld(new(trigger.Rect.Center.X, height, 0)).AsVector2();
    }

    void UpdateSlots()
    {
        for (var i = 0; i < _itemSlots.Count; i++) _itemSlots[i].UpdateSlot();
        _mooringPointSlot.UpdateSlot();
        var (reason, warning) = _newcomer is null
            ? (ResourceManager.ExplainShortage(_costs), "")
            : ReturnNotes(_newcomer);
        _reason.SceneObject.SetActive(reason != "");
        _warning.SceneObject.SetActive(warning != "");
        if ((_reason.Text, _warning.Text) == (reason, warning)) return;
        (_reason.Text, _warning.Text) = (reason, warning);
        if (_trigger.Exists()) PlaceBeside(_trigger);
    }

    void OnUIStateChanged(GameEvent? gameEvent)
    {
        if (UIManager.State != UIState.Normal) HideTooltip();
    }
}
