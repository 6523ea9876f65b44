/*
 * Counts how often an item is obtained, through a list of authored event types. Counting begins
 * either at Initialize or when the objective becomes active, and both lead to Start.
 * GetStartingCount gives the head start by count mode, and from then on OnItemObtained adds one
 * per matching event. Nothing is subtracted when the item is used.
 */
namespace WrackleGame;

/// <summary>Get so many of an item, by making, growing or salvaging it. What is used up meanwhile still counts.</summary>
public sealed class ItemObtainedObjective : CountingObjective
{
    /// <summary>Where the count starts: at 0, at the run's tally, or at what is in store.</summary>
    public enum CountMode { Count = 0, GameStatsManager = 1, Community = 2 }

    [Authored] ObjectiveInitialization _initialization;
    [Authored] CountMode _countMode = CountMode.GameStatsManager;
    [Authored] GameEventType[] _gameEventTypes =
    [
        GameEventType.ProducerItemProduced, GameEventType.ItemFarmed, GameEventType.AgentActionSalvagedLandmarkItem,
        GameEventType.AgentActionSalvagedMarkerItem, GameEventType.AgentActionSalvagedSalvagerItem,
    ];
    [Authored] ItemProperties _itemProperties = null!;

    /// <summary>
    /// The player is needed only while the item awaits an order, as otherwise its making is already
    /// under way or needs none.
    /// </summary>
    public override bool NeedsPlayer => !IsCompleted() && AwaitsOrder(_itemProperties);

    public override void Initialize()
    {
        if (_initialization == ObjectiveInitialization.Initialize) Start();
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (active && _initialization == ObjectiveInitialization.SetActive) Start();
    }

    public override string GetNonLocalizedDescription() => $"Obtain Item(s): {_itemProperties.LocalizedName}";

    public override string? GetParameterValue(string name) =>
        name == "ITEM" ? _itemProperties.LocalizedName : base.GetParameterValue(name);

    protected override int GetStartingCount() => _countMode switch
    {
        CountMode.GameStatsManager => _gameEventTypes.Distinct().Sum(Tally),
        CountMode.Community => Community.PlayerCommunity?.Inventory.ReturnCount(_itemProperties) ?? 0,
        _ => 0,
    };

    void Start()
    {
        // Without this check a finished objective would go on listening.
        if (!StartCounting()) return;
        foreach (var type in _gameEventTypes) Listen(type, OnItemObtained);
    }

    /// <summary>
    /// A type that has no tally here adds 0 to the start, yet its later events still count if they
    /// carry the item.
    /// </summary>
    int Tally(GameEventType type)
    {
        var stats = GameManager.GameStatsManager;
        return type switch
        {
            GameEventType.ProducerItemProduced => stats.GetProducedItemsCount(_itemProperties),
            GameEventType.ItemFarmed => stats.GetFarmedItemCount(_itemProperties),
            GameEventType.AgentActionSalvagedMarkerItem => stats.GetSalvagedMarkerItemsCount(_itemProperties),
            GameEventType.AgentActionSalvagedLandmarkItem => stats.GetSalvagedLandmarkItemsCount(_itemProperties),
            GameEventType.AgentActionSalvagedSalvagerItem => stats.GetSalvagedSalvagerItemCount(_itemProperties),
            _ => 0,
        };
    }

    void OnItemObtained(GameEvent? gameEvent)
    {
        // The item can come in either of two event classes. An event of another class gives null
        // and is passed over.
        var kind = (gameEvent as AgentActionItemPropertiesEvent)?.ItemProperties ?? (gameEvent as ItemEvent)?.ItemProperties;
        if (kind == _itemProperties) CountOne();
    }
}
