using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Of a patch out of reach a save knows only how many items its bundles held. This ties them up again.</summary>
public static class CompositeWrackleSpawnerFactory
{
    public static WrackleSpawnerGroup RestoreCompositeWrackleSpawnerGroup(
        CountedItemPersistentData[]? itemsToRestore, PointOfInterestSpawner pointOfInterest)
    {
        // Each kind once: what a bundle takes is subtracted from one entry only.
        List<CountedItemProperty> loose =
            [.. CountedItemPersistentData.ToDictionary(itemsToRestore)
                .Select(pair => new CountedItemProperty(pair.Key, pair.Value))];
        var group = new WrackleSpawnerGroup();
        while (TryReturnCompositeWrackleSpawner(out var spawner, loose, pointOfInterest)) group.AddSpawner(spawner);
        return group;
    }

    /// <summary>The patch's kind of bundle that the loose items fill best. What it takes is subtracted from them.</summary>
    public static bool TryReturnCompositeWrackleSpawner(
        [NotNullWhen(true)] out WrackleSpawner? spawner, List<CountedItemProperty> composition, PointOfInterestSpawner patch)
    {
        using var candidates = patch.Properties.ReturnAllCompositedWrackleProperties();
        using var fullest = ListPool<CompositedWrackleProperties>.Get();
        var best = 0f;
        foreach (var candidate in candidates)
        {
            var match = candidate.ReturnCompositionMatch(composition);
            if (match == 0 || match < best) continue;
            if (match > best) fullest.Clear();
            best = match;
            fullest.Add(candidate);
        }
        spawner = null;
        if (fullest.Count == 0) return false;

        var bundle = fullest[fullest.GetRandomIndex()];
        var taken = bundle.ReturnShareOf(composition);
        spawner = WrackleSpawner.CreateFromCompositeWrackleProperties(bundle, taken);
        foreach (var counted in taken) SubtractCountedItemProperty(composition, counted);
        return true;
    }

    static void SubtractCountedItemProperty(List<CountedItemProperty> composition, CountedItemProperty taken) =>
        composition.Find(counted => counted.ItemProperties == taken.ItemProperties)!.Amount -= taken.Amount;
}
