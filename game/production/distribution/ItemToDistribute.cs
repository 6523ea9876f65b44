using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A distributer's stock of one kind of item, in units, with its consumers and the rule by which it is refilled.
/// </summary>
public sealed class ItemToDistribute(ItemDistributer owner, ItemProperties item)
{
    [Serializable]
    public sealed class PersistentData(ItemToDistribute entry)
    {
        readonly int _itemPropertiesIndex = entry.ItemProperties.GetPersistentIndex();
        readonly float _available = entry.Available;
        readonly float _consumedToday = entry.ConsumedToday;
        readonly float _refillThreshold = entry.RefillThreshold;
        readonly float _refillAmount = entry.RefillAmount;
        readonly float _refillPercentage = entry._refillPercentage;

        public bool TryReturnItem([NotNullWhen(true)] out ItemProperties? item) =>
            PersistenceManager.TryReturnPropertiesReference(_itemPropertiesIndex, out item);

        public void Restore(ItemToDistribute restored)
        {
            restored.Available = MathF.Max(restored.Available, _available);
            restored.ConsumedToday = _consumedToday;
            restored.RefillThreshold = _refillThreshold;
            restored.RefillAmount = _refillAmount;
            restored._refillPercentage = _refillPercentage;
        }
    }

    /// <summary>Of a day's consumption.</summary>
    const float ThresholdShare = 0.1f;

    readonly List<IItemConsumer> _consumers = [];

    /// <summary>The refill amount in days of consumption: the player's choice outlasts a change of consumers.</summary>
    float _refillPercentage = 1;

    public ItemProperties ItemProperties => item;
    public float Capacity { get; } = owner.ItemCapacity * owner.UnitsPerItem;
    public float Available { get; private set; }

    /// <summary>A day, in this weather.</summary>
    public float Consumption { get; private set; }
    public float BaseConsumption { get; private set; }
    public float ConsumedToday { get; set; }

    /// <summary>Leaves room for an item, or what is fetched would run over.</summary>
    public float RefillThreshold { get; private set => field = Math.Clamp(value, 0, Capacity - owner.UnitsPerItem); }
    public float RefillAmount { get; private set => field = Math.Clamp(value, 0, Capacity); }
    public bool IsUnableToImport { get; set; }

    public int ConsumptionItemCount => Numbers.CeilToInt(Consumption / owner.UnitsPerItem);

    /// <summary>No more than there is room for.</summary>
    public int RefillItemCount => Math.Min(
        Numbers.CeilToInt(RefillAmount / owner.UnitsPerItem), Numbers.FloorToInt((Capacity - Available) / owner.UnitsPerItem));

    public bool HasConsumers => _consumers.Count > 0;

    /// <summary>A stock that nothing draws on lacks nothing.</summary>
    public bool IsRunningLow => HasConsumers && Available <= RefillThreshold;

    public void AttachConsumer(IItemConsumer consumer)
    {
        if (_consumers.AddUnique(consumer)) OnConsumersUpdated();
    }

    public void DetachConsumer(IItemConsumer consumer)
    {
        if (_consumers.Remove(consumer)) OnConsumersUpdated();
    }

    public void DetachAllConsumers()
    {
        _consumers.Clear();
        OnConsumersUpdated();
    }

    /// <summary>One frame's share, newest consumer first: so the walk survives those that leave or bring others.</summary>
    public void Distribute()
    {
        for (var i = _consumers.Count - 1; i >= 0; i--)
        {
            var taken = _consumers[i].Consume(Available);
            Available -= taken;
            ConsumedToday += taken;
        }
    }

    public void UpdateConsumption()
    {
        Consumption = _consumers.Sum(static consumer => consumer.ConsumptionPerDay);
        BaseConsumption = _consumers.Sum(static consumer => consumer.BaseConsumptionPerDay);
    }

    public void SetRefillThrehold(float value) => RefillThreshold = value;

    public void SetRefillAmount(float value)
    {
        RefillAmount = value;
        _refillPercentage = Consumption > 0 ? RefillAmount / Consumption : 1;
    }

    public void IncreaseAvailabe(float amount) => Available = MathF.Min(Available + amount, Capacity);

    public void DecreaseAvailable(float amount) => Available = MathF.Max(Available - amount, 0);

    void OnConsumersUpdated()
    {
        UpdateConsumption();
        RefillThreshold = BaseConsumption * ThresholdShare;
        RefillAmount = BaseConsumption * _refillPercentage;
    }
}
