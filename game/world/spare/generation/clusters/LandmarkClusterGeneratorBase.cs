namespace WrackleGame;

/// <summary>Decides which landmarks each cluster of a region gets, and where in it they lie.</summary>
public abstract class LandmarkClusterGeneratorBase : Asset
{
    SimpleLandmarkGenerator _landmarkGenerator = null!;

    public List<(ILandmarkBehaviourProvider Provider, Vector2 Position)> GeneratedLandmarks { get; } = [];

    public void Generate(SimpleLandmarkGenerator landmarkGenerator, IRegion region)
    {
        _landmarkGenerator = landmarkGenerator;
        GeneratedLandmarks.Clear();
        Run(region, landmarkGenerator.Clusters);
    }

    protected abstract void Run(IRegion region, IReadOnlyList<Vector2> clusters);

    /// <summary>Whole within the radius around the cluster's middle, and clear of all others.</summary>
    protected bool TryAddLandmark(ILandmarkBehaviourProvider provider, Vector2 cluster, float radius, int tries)
    {
        for (var i = 0; i < tries; i++)
        {
            var position = cluster + Dice.Shared.InDisc() * (radius - provider.Radius);
            var isTaken = GeneratedLandmarks.Exists(
                other => position.IsInRange(other.Position, provider.Radius + other.Provider.Radius));
            if (isTaken || !_landmarkGenerator.IsValidPosition(position)) continue;
            GeneratedLandmarks.Add((provider, position));
            return true;
        }
        return false;
    }
}
