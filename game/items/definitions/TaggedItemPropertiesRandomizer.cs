/*
 * Picks random kinds among those that carry all the tags and aren't excluded. Initialize gathers
 * the candidates and must run before GetRandom, which has nothing to draw until then. The mode
 * decides whether a drawn kind stays available or leaves the deck.
 */
namespace WrackleGame;

/// <summary>Draws kinds that carry certain tags, such as a drifter's favourite food.</summary>
public sealed class TaggedItemPropertiesRandomizer
{
    public enum Modes
    {
        Random = 0,
        /// <summary>Like a deck of cards: every kind has its turn before the deck is filled again.</summary>
        RandomFromCachedList = 1,
    }

    [Authored] Modes _mode;
    [Authored] Item.Tags _tag = Item.Tags.Food;
    [Authored] ItemProperties[] _itemsToExclude = [];
    /// <summary>
    /// How many copies of each candidate a refill adds; anything below 1 counts as 1.
    /// </summary>
    [Authored] int _cachedListRefillCount = 1;

    readonly List<ItemProperties> _itemPropertiesToDistribute = [];
    List<ItemProperties> _itemPropertiesToRandomize = [];

    public void Initialize()
    {
        _itemPropertiesToRandomize = [.. ItemSettings.Current.ReturnItemPropertiesWithTag(_tag).Except(_itemsToExclude)];
        // Drops cards left from the previous candidates.
        _itemPropertiesToDistribute.Clear();
    }

    public ItemProperties? GetRandom()
    {
        var candidates = _itemPropertiesToRandomize;
        if (_mode == Modes.Random) return candidates.Count == 0 ? null : candidates[Dice.Shared.Range(0, candidates.Count)];

        var deck = _itemPropertiesToDistribute;
        // With 3 candidates and a refill count of 2, the deck gets 6 cards, so a kind can come up
        // twice running.
        if (deck.Count == 0)
            for (var i = 0; i < Math.Max(1, _cachedListRefillCount); i++) deck.AddRange(candidates);
        // Still empty after a refill only if there are no candidates.
        if (deck.Count == 0)
        {
            Log.Error("Unable to return random item. It seems like there are some null references in the item list");
            return null;
        }
        var index = Dice.Shared.Range(0, deck.Count);
        var drawn = deck[index];
        deck.RemoveAt(index);
        return drawn;
    }
}
