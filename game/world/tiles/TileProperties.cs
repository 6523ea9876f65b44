namespace WrackleGame;

/// <summary>In a narrative world the story places the rafts and camps; in a classic one they are there from the start.</summary>
public enum GameMode { Classic = 0, Narrative = 1 }

/// <summary>A world: the tiles that it starts with and goes on with, and how many of them are kept.</summary>
public sealed class TileProperties : PersistentProperties
{
    public sealed class RegionLandmarkBehaviourCollection
    {
        [Authored] public WorldRegionType Region;
        [Authored] public LandmarkBehaviourCollection LandmarkBehaviourCollection = null!;
    }

    [Authored] GameMode _gameMode;
    [Authored] TileGenerator _tileGenerator = null!;
    [Authored] TileGeneratorBase? _tutorialTileGenerator;
    [Authored] TileGeneratorBase[] _startSubTileGenerators = [];
    [Authored] TileGeneratorBase[] _subTileGenerators = [];
    [Authored] bool _isCorridor;
    [Authored, Limit(1)] int _preferredActiveTileCount = 4, _maximumActiveTileCount = 7;

    /// <summary>Where drifters wait for their rescue, in each kind of region.</summary>
    [Authored] RegionLandmarkBehaviourCollection[] _rescueLandmarkBehaviourCollections = [];
    [Authored] FallbackWorldTileProvider? _fallbackWorldTileProvider;

    public override Types Type => Types.TileProperties;
    public GameMode GameMode => _gameMode;

    /// <summary>Fills every tile of this world; the sub-generators only lay out regions, roads and landmark places.</summary>
    public TileGenerator TileGenerator => _tileGenerator;
    public IReadOnlyList<TileGeneratorBase> TileGenerators => _subTileGenerators;
    public bool IsCorridor => _isCorridor;
    public int PreferredActiveTileCount => _preferredActiveTileCount;
    public int MaximumActiveTileCount => _maximumActiveTileCount;
    public FallbackWorldTileProvider? FallbackWorldTileProvider => _fallbackWorldTileProvider;

    public TileGeneratorBase? ReturnStartSubTileGenerator()
    {
        if (Session.Profile?.ActiveRun is { IsTutorial: true })
        {
            if (_tutorialTileGenerator is not null) return _tutorialTileGenerator;
            Log.Error("Unable to return tutorial start tile!", this);
        }
        return _startSubTileGenerators.TryGetRandom(out var start) ? start : null;
    }

    /// <summary>With a picker, one that it has no use for.</summary>
    public WorldTile? ReturnRandomWorldTile(ILandmarkPicker? landmarkPicker = null) =>
        Array.FindAll(_subTileGenerators, layout => landmarkPicker?.CanPickFrom(layout) != true).TryGetRandom(out var chosen)
            ? new(_tileGenerator, chosen)
            : null;

    /// <summary>What a drifter in this region waits on.</summary>
    public LandmarkBehaviour? ReturnLandmarkBehaviour(IWorldRegion region)
    {
        if (_rescueLandmarkBehaviourCollections.TryFind(out var entry, candidate => candidate.Region == region.Type))
            return entry.LandmarkBehaviourCollection.ReturnLandmarkBehaviour(region.Type);
        _rescueLandmarkBehaviourCollections.TryGetRandom(out entry);
        Log.Warning($"No rescue landmark behaviour collection found for region '{region.Type}', "
            + $"falling back on '{entry?.LandmarkBehaviourCollection}'", this);
        return entry?.LandmarkBehaviourCollection.ReturnLandmarkBehaviour(WorldRegionType.Any);
    }
}
