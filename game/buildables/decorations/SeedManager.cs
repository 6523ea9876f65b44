namespace WrackleGame;

/// <summary>Unlocks a plant or crop when the town first finds its seed, which is the first item of its cost.</summary>
public sealed class SeedManager : SceneBehaviour
{
    readonly List<DecorationProperties> _lockedDecorations = [];
    readonly List<ItemProperties> _discoveredSeeds = [];

    protected override void OnStarted()
    {
        _lockedDecorations.AddRangeWhere(BuildableSettings.Current.Decorations, IsWaitingForSeed);
        GameEventDispatcher.AddListener(GameEventType.NewItemDiscovered, OnNewItemDiscovered);
        // The event comes only once for a kind, and may have come before the game started.
        if (Community.PlayerCommunity is { } town) _discoveredSeeds.AddRangeWhere(town.FoundItems, IsSeed);
    }

    protected override void OnLateFrame()
    {
        foreach (var seed in _discoveredSeeds)
            for (var i = _lockedDecorations.Count - 1; i >= 0; i--)
            {
                if (_lockedDecorations[i].RequiredResources[0].ItemProperties != seed) continue;
                _lockedDecorations[i].Unlock();
                _lockedDecorations.RemoveAt(i);
            }
        _discoveredSeeds.Clear();
        if (_lockedDecorations.Count > 0) return;
        GameEventDispatcher.RemoveListener(GameEventType.NewItemDiscovered, OnNewItemDiscovered);
        Enabled = false;
    }

    static bool IsSeed(ItemProperties kind) => kind.Tags.HasFlag(Item.Tags.Seed);

    static bool IsWaitingForSeed(DecorationProperties decoration) =>
        !decoration.IsUnlocked() && decoration.RequiredResources is [var first, ..] && IsSeed(first.ItemProperties);

    void OnNewItemDiscovered(GameEvent? gameEvent)
    {
        if (gameEvent is FoundItemPropertiesEvent found && IsSeed(found.ItemProperties))
            _discoveredSeeds.Add(found.ItemProperties);
    }
}
