using System.Collections;

namespace WrackleGame;

/// <summary>Fills each region with landmarks by its size, one region a frame.</summary>
public sealed class RegionLandmarkPass : TileGeneratorPass
{
    [Authored] RegionLandmarkPassSettings[] _settings = [];

    public override IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null)
    {
        GeneratedNodes.Clear();
        foreach (var region in generator.ReturnRegions(dataRegion))
        {
            Fill(region);
            yield return null;
        }
    }

    void Fill(TileGeneratorRegion region)
    {
        if (!Array.FindAll(_settings, candidate => candidate.MatchesRegion(region)).TryGetRandom(out var settings)) return;
        Log.Info($"Running region landmark pass on region with a surface of {region.ReturnSurface()}");
        var count = Numbers.RoundToInt(region.ReturnSurface() / settings.ReturnRandomizedDensity());
        foreach (var position in settings.Sampler.GenerateSamples(region, count))
        {
            var node = new TileGeneratorNode(position);
            var landmark = settings.LandmarkBehaviourCollection.ReturnNext();
            var turn = Angles.FromEuler(0, Dice.Shared.Range(0f, 360f), 0);
            node.SetSpawner(new LandmarkSpawner(landmark, node.WorldPosition, turn, null));
            region.AddNode(node);
            AddGeneratedNode(node, region.Generator);
        }
    }
}

public sealed class RegionLandmarkPassSettings
{
    [Authored] WorldRegionType _worldRegionType;

    /// <summary>Square metres for each landmark, and the range of a factor that each region draws for itself.</summary>
    [Authored, Limit(1)] float _density = 1;
    [Authored] RangedFloat _densityVariance = new(1, 1);

    /// <summary>Compared bit by bit: High serves Low and Medium too, and a clean region is never served.</summary>
    [Authored] PollutionLevels _pollutionLevels;
    [Authored] public PoissonDiskSamplerWithRegion Sampler = new();
    [Authored] public LandmarkBehaviourCollection LandmarkBehaviourCollection = null!;

    public bool MatchesRegion(IRegion region) =>
        region.Type == _worldRegionType && (region.PollutionLevel & _pollutionLevels) != 0;

    public float ReturnRandomizedDensity() => _density * _densityVariance.ReturnRandom();
}
