/*
 * Turns the region's surface into a budget of landmarks and spends it on the clusters. The lookout
 * goes first, while the first cluster is still empty; then come the sweeps for the minimum and a
 * draw for the rest. At least one cluster is needed.
 */
namespace WrackleGame;

/// <summary>Shares out as many landmarks as the region's size asks for: first the least to each cluster, then by lot.</summary>
public sealed class SecondLandmarkClusterGenerator : LandmarkClusterGeneratorBase
{
    const int Tries = 25;

    /// <summary>Square metres for each landmark.</summary>
    [Authored, Limit(1)] float _density = 100;
    [Authored] LandmarkBehaviourCollection _scoutLandmarkBehaviourCollection = null!;
    [Authored] WeightedList<WeightedList<LandmarkBehaviourCollection>> _distributer = new();
    [Authored] int _clusterMinimumCount, _clusterMaximumCount;
    [Authored] float _clusterSpawnRadius;

    protected override void Run(IRegion region, IReadOnlyList<Vector2> clusters)
    {
        var budget = Numbers.RoundToInt(region.ReturnSurface() / _density);
        Log.Info($"Spawning {budget} landmarks, in a region with a surface of {region.ReturnSurface()}m2.");
        var counts = new int[clusters.Count];
        if (TryAddLandmark(_scoutLandmarkBehaviourCollection, clusters[0], _clusterSpawnRadius, Tries)) counts[0]++;
        else Log.Error("Unable to add scout landmark", this);

        // Each turn costs one from the budget, served or not, and the lookout fills the first
        // cluster's first turn. With 3 clusters, a minimum of 2 and a budget of 10, 4 remain; a
        // budget below 6 ends negative and skips the draw.
        for (var sweep = 0; sweep < _clusterMinimumCount; sweep++)
            for (var cluster = 0; cluster < clusters.Count; cluster++, budget--)
                if (counts[cluster] <= sweep) TryServe(cluster);

        var open = Enumerable.Range(0, clusters.Count).Where(cluster => counts[cluster] < _clusterMaximumCount).ToList();
        // A failed try also costs one, and its cluster leaves the draw for good.
        for (; budget > 0 && open.TryGetRandom(out var drawn); budget--)
            if (!TryServe(drawn) || counts[drawn] >= _clusterMaximumCount) open.Remove(drawn);

        bool TryServe(int cluster)
        {
            var isServed = TryAddLandmark(_distributer.ReturnRandom().ReturnRandom(), clusters[cluster],
                _clusterSpawnRadius, Tries);
            if (isServed) counts[cluster]++;
            return isServed;
        }
    }
}
