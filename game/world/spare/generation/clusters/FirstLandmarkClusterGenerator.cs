namespace WrackleGame;

/// <summary>Each cluster is of one authored kind: the first has the lookout, the others are drawn by weight.</summary>
public sealed class FirstLandmarkClusterGenerator : LandmarkClusterGeneratorBase
{
    const int Tries = 100;

    [Authored] ClusterLandmarkProvider _scoutCluster = null!;
    [Authored] WeightedList<ClusterLandmarkProvider> _otherClusters = new();

    protected override void Run(IRegion region, IReadOnlyList<Vector2> clusters)
    {
        foreach (var (index, cluster) in clusters.Index())
        {
            var kind = index == 0 ? _scoutCluster : _otherClusters.ReturnRandom();
            foreach (var collection in kind.Draw())
                if (!TryAddLandmark(collection, cluster, kind.SpawnRadius, Tries)) break;
        }
    }
}

/// <summary>A kind of cluster: what it may hold, each with its chance.</summary>
public sealed class ClusterLandmarkProvider : Asset
{
    public abstract class Entry
    {
        /// <summary>In percent.</summary>
        [Authored] public float Chance = 100;

        public abstract LandmarkBehaviourCollection ReturnCollection();
    }

    public sealed class SingleEntry : Entry
    {
        [Authored] LandmarkBehaviourCollection _landmarkBehaviourCollection = null!;

        public override LandmarkBehaviourCollection ReturnCollection() => _landmarkBehaviourCollection;
    }

    public sealed class WeightedListEntry : Entry
    {
        [Authored] WeightedList<LandmarkBehaviourCollection> _weightedList = new();

        public override LandmarkBehaviourCollection ReturnCollection() => _weightedList.ReturnRandom();
    }

    [Authored] Entry[] _primaryLandmarks = [];
    [Authored] public float SpawnRadius = 150;

    /// <summary>Each entry is rolled for only when the walk reaches it.</summary>
    public IEnumerable<LandmarkBehaviourCollection> Draw() =>
        _primaryLandmarks.Where(entry => entry.Chance >= 100 * Dice.Shared.Fraction()).Select(entry => entry.ReturnCollection());
}
