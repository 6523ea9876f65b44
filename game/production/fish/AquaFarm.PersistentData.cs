namespace WrackleGame;

public sealed partial class AquaFarm
{
    [Serializable]
    public sealed class PersistentData(AquaFarm farm) : BuildableExtendablePersistentData<AquaFarm>(farm)
    {
        readonly int _activeFishPropertiesIndex = farm.ActiveFishProperties.GetPersistentIndex();
        readonly Fish.PersistentData[] _broodstock = [.. farm.Broodstock.Select(fish => new Fish.PersistentData(fish))];
        readonly Fish.PersistentData[] _fishes = [.. farm.Fishes.Select(fish => new Fish.PersistentData(fish))];

        public override void RestoreReferences()
        {
            if (Instance.OrNull() is not { } restored) return;
            if (PersistenceManager.TryReturnPropertiesReference<FishProperties>(_activeFishPropertiesIndex, out var active))
                restored.SetActiveFishProperties(active);
            foreach (var record in _broodstock.Take(restored._broodstockCapacity))
            {
                if (record.Restore(restored, asBroodfish: true) is not { } broodfish) continue;
                restored.AddToBroodstock(broodfish);
                if (broodfish.IsWatingForBroodItem()) continue;
                if (broodfish.Consumed > 0) restored._itemDistributer.AttachConsumer(broodfish);
                // The limits and what counts towards them come later in the load.
                else FinalUpdate.RegisterPlayResumedOneShot(() => restored.TryStartBreeding(broodfish));
            }
            foreach (var record in _fishes)
                if (record.Restore(restored, asBroodfish: false) is { } fish) restored.AddYoungFish(fish);
        }
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new PersistentData(this);
}
