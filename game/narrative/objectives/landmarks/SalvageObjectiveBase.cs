/*
 * Keeps the count of salvaged pieces of one item and completes when it reaches _amount. Initialize
 * settles the starting count, then hooks OnSalvaged to each event type that the subclass gave the
 * constructor. OnSalvaged drops other items, lets CountsNext refuse a piece, and then raises the
 * count. PersistentData carries the count through a save; it has to be restored before Initialize,
 * which fills in only a count that is still null.
 */
namespace WrackleGame;

/// <summary>Salvage so many items of a kind. Its kinds say from where.</summary>
public abstract class SalvageObjectiveBase(params GameEventType[] salvaged) : QuestObjectiveBase
{
    [Serializable]
    public new sealed class PersistentData(SalvageObjectiveBase objective) : QuestObjectiveBase.PersistentData(objective)
    {
        /// <summary>
        /// Copied when the snapshot is made, so later salvage doesn't alter it.
        /// </summary>
        readonly int? _salvagedAmount = objective._salvagedAmount;

        public override bool TryRestore(IQuestObjective objective)
        {
            // The count is written only when the type fits and the base has restored its own part.
            if (objective is not SalvageObjectiveBase restored || !base.TryRestore(objective)) return false;
            restored._salvagedAmount = _salvagedAmount;
            return true;
        }
    }

    [Authored] protected ItemProperties _itemProperties = null!;
    [Authored] protected SpawnerObjectiveBearing _bearing = new();
    [Authored] protected int _amount;

    /// <summary>
    /// None until counting has begun, so that a load keeps the count and a save during the opening talk doesn't.
    /// </summary>
    int? _salvagedAmount;

    protected abstract ObjectiveAmountInitialization AmountInitialization { get; }

    /// <summary>By the run's statistics.</summary>
    protected abstract int SalvagedSoFar { get; }

    /// <summary>
    /// A null count compares as false, so before counting begins the base's state alone decides,
    /// even for an _amount of 0.
    /// </summary>
    public override bool IsCompleted() => base.IsCompleted() || _salvagedAmount >= _amount;

    public override void Initialize()
    {
        // A restored count wins, 0 included: with 3 restored and 7 in the statistics it stays 3.
        _salvagedAmount ??= AmountInitialization switch
        {
            ObjectiveAmountInitialization.StatsManager => SalvagedSoFar,
            ObjectiveAmountInitialization.Community => Community.PlayerCommunity?.Inventory.ReturnCount(_itemProperties) ?? 0,
            _ => 0,
        };
        if (InitializeIsCompleted()) return;
        foreach (var way in salvaged) Listen(way, OnSalvaged);
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        _bearing.Uninitialize();
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        _bearing.SetActive(active);
    }

    public override IQuestObjective.IPersistentData GetPersistentData() => new PersistentData(this);

    public override bool TryGetProgressValues(out int currentValue, out int goalValue)
    {
        (currentValue, goalValue) = (_salvagedAmount ?? 0, _amount);
        return true;
    }

    public override string? GetParameterValue(string name) => name switch
    {
        "ITEM" => ItemName,
        "ICON" => _itemProperties.InventorySprite?.Name,
        _ => base.GetParameterValue(name),
    };

    /// <summary>Whether the piece that was just salvaged is one of those that are asked for.</summary>
    protected virtual bool CountsNext() => true;

    protected string ItemName => _itemProperties.LocalizedName;

    void OnSalvaged(GameEvent? gameEvent)
    {
        if (gameEvent is not AgentActionItemPropertiesEvent taken || taken.ItemProperties != _itemProperties) return;
        // Asked only once the item fits, because an override may change its own state with each
        // call, as SalvageMarkerObjective does.
        if (!CountsNext()) return;
        if (++_salvagedAmount >= _amount) SetCompleted(true, false);
        ReportProgress();
    }
}
