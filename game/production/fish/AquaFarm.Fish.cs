namespace WrackleGame;

public sealed partial class AquaFarm
{
    /// <summary>A broodfish, which spawns each time it has eaten its fill, or a young one, which is then grown.</summary>
    public sealed class Fish(AquaFarm farm, FishProperties kind, bool isBroodfish) : IItemConsumer
    {
        [Serializable]
        public sealed class PersistentData(Fish fish)
        {
            readonly int _fishPropertiesIndex = fish.FishProperties.GetPersistentIndex();
            readonly float _consumed = fish.Consumed;
            readonly PersistentReference<Item>.Reference? _broodItem = fish.BroodItem;

            /// <summary>None when its kind no longer exists.</summary>
            public Fish? Restore(AquaFarm owner, bool asBroodfish) =>
                PersistenceManager.TryReturnPropertiesReference<FishProperties>(_fishPropertiesIndex, out var properties)
                    ? new(owner, properties, asBroodfish) { Consumed = _consumed, BroodItem = _broodItem }
                    : null;
        }

        readonly CropWeatherModifier? _consumptionModifier = WeatherManager.GetCropModifier(kind);

        public FishProperties FishProperties => kind;
        public ItemProperties ItemToConsumeProperties => kind.FeedItemProperties;
        public float BaseConsumptionPerDay => MathF.Min(kind.FeedConsumptionPerDay, Requirement);
        public float ConsumptionPerDay => isBroodfish ? kind.FeedConsumptionPerDay : BaseConsumptionPerDay;
        public float Requirement => isBroodfish ? kind.FeedRequirementBrooding : kind.FeedRequirementGrowing;
        public float Consumed { get; private set; }
        public float Progress => MathF.Min(1, Consumed / Requirement);
        public bool IsGrown => !isBroodfish && Consumed >= Requirement;

        /// <summary>None until one was reserved.</summary>
        public Item? BroodItem { get; private set; }

        /// <summary>Its last feeding found nothing.</summary>
        public bool Hungry { get; private set; }
        /// <summary>It has come, but isn't fed before the town wants more of its kind.</summary>
        public bool IsHeldByLimit { get; set; }

        public bool IsWatingForBroodItem() => BroodItem?.Inventory != farm.Inventory;

        public float GetConsumptionPerSecond() =>
            kind.FeedConsumptionPerDay / TimeManager.CycleDuration * (_consumptionModifier?.Efficiency ?? 1);

        public bool TryReserveBroodItem()
        {
            // One whose haul was called off, as by switching the farm off, is the town's again.
            if (BroodItem is { Project: not null } || !IsWatingForBroodItem()) return true;
            BroodItem = null;
            if (!farm.Buildable.Community.Inventory.TryReserveItem(kind.BroodItemProperties, out var item)) return false;
            BroodItem = item;
            farm._itemDistributer.ImportItems([item]);
            return true;
        }

        public float Consume(float available)
        {
            var amount = MathF.Min(GetConsumptionPerSecond() * TimeManager.GetDeltaTime(), available);
            Consumed += amount;
            if (Consumed < Requirement) Hungry = available <= 0;
            else if (!isBroodfish) farm.OnFishCompleted(this);
            else
            {
                Consumed = 0;
                farm.OnBroodCycleCompleted(this);
            }
            return amount;
        }
    }
}
