/*
 * Puts a region of the tile's diagram into the world, taking shape, pollution, quest and triggers
 * from the data region it wraps. The constructor builds the border, after which the region needs
 * its tile before scouting or removing landmarks, since both go through WorldTile. Scout spreads
 * knowledge to the landmarks and points of interest, for the neighbours too if asked. The lookout
 * methods serve the choice of the next place to scout from.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A region of the world that is made of cells of its tile's diagram.</summary>
public sealed partial class VoronoiWorldRegion : WorldRegion
{
    readonly VoronoiRegion _data;
    readonly List<VoronoiWorldRegion> _neighbors = [];

    /// <summary>
    /// TypeFlags has to be set before the segments are made, because each segment copies it from
    /// the region. Likewise the border edges are brought up to date before they are read.
    /// </summary>
    public VoronoiWorldRegion(VoronoiRegion region, Rect voronoiBounds) : base(region.Type)
    {
        (_data, TileBounds, TypeFlags) = (region, region.Bounds, region.Type.ToWorldRegionTypeFlags());
        var margin = GameSettings.Installed?.GameplaySettings.FogOfWarRegionMargin ?? 0;
        region.UpdateBorderEdges(sort: true);
        _border = [.. region.BorderEdges.Select(edge => new WorldRegionBorderSegment(edge, this, region.Sites, margin))];
        foreach (var segment in _border) AddTileBorderEdge(segment.Start, segment.End, voronoiBounds);
    }

    public override PollutionLevels PollutionLevel => _data.PollutionLevel;
    public override WorldRegionTypeFlags TypeFlags { get; }
    public override IReadOnlyList<IWorldRegion> Neighbors => _neighbors;
    public override IRegion DataRegion => _data;
    public QuestProperties? QuestProperties => _data.QuestToStart;
    public IReadOnlyList<ScenarioTriggerableBase> EnterTriggerables => _data.EnterTriggerables;

    /// <summary>The last of its lookouts.</summary>
    public LandmarkSpawner? ScoutingLandmark => _landmarks.FindLast(IsScoutingLandmark);

    protected override Rect TileBounds { get; }

    public static bool IsScoutingLandmark(LandmarkSpawner? spawner) =>
        spawner is { Enabled: true } && spawner.IsScoutingLandmark();

    /// <summary>The shallows along a tile's north and south edge are only its frame.</summary>
    public bool IsScoutable() =>
        Type != WorldRegionType.Shallow || (TileBorders & (CardinalDirectionFlags.North | CardinalDirectionFlags.South)) == 0;

    public override void Scout(Agent? agent, bool scoutNeighbors)
    {
        if (!IsScoutable()) return;
        ScoutingEvent.DispatchScoutRegion(agent, this);
        // The copy made by ToList keeps the walk valid if the neighbours change while events are
        // handled.
        foreach (var region in scoutNeighbors ? _neighbors.Prepend(this).ToList() : [this])
        {
            region.SetScoutingState(agent, ScoutingState.Scouted);
            // The flag follows the state change, so whoever hears of a region's first scouting
            // still finds it without the flag.
            region.Flags |= WorldRegionFlags.Scouted;
        }
    }

    public void SetScoutingState(Agent? agent, ScoutingState state)
    {
        if (!IsScoutable()) return;
        WorldMapFogOfWar.ScoutRegion(this);
        foreach (var landmark in _landmarks) landmark.RaiseScoutingState(state);
        // Points of interest are kept by the tile rather than the region, so they are picked out
        // by position.
        foreach (var patch in WorldTile.PointsOfInterest)
            if (ReturnContainsPosition3D(patch.WorldPosition)) patch.RaiseScoutingState(state);
        ScoutingEvent.DispatchRegionScouted(agent, this);
    }

    /// <summary>
    /// True only when a quest was started by this call. A quest that the story already knows isn't
    /// started again, and a region without a giver passes null for it.
    /// </summary>
    public override bool StartQuest(Agent? interactor)
    {
        // With the far shore ahead nobody is asked to turn round for an errand whose first landmark fell behind.
        if (WorldManager.HasEndTile || QuestProperties is not { } quest || StoryManager.TryGetQuest(quest, out _)) return false;
        StoryManager.StartQuest(quest, _data.QuestGiver?.GetActorDescriptor(interactor.OrNull()?.Descriptor));
        return true;
    }

    public override bool RemoveLandmarkSpawner(LandmarkSpawner spawner)
    {
        // The tile is told only if the region really held the spawner; otherwise neither list is
        // touched.
        if (!base.RemoveLandmarkSpawner(spawner)) return false;
        WorldTile.RemoveLandmarkSpawner(spawner);
        return true;
    }

    public override bool TryReturnScoutingLandmark([NotNullWhen(true)] out LandmarkSpawner? spawner) =>
        _landmarks.TryFind(out spawner, IsScoutingLandmark);

    public override IEnumerable<LandmarkSpawner> GetScoutingLandmarks() => ScoutingLandmark is { } lookout ? [lookout] : [];

    /// <summary>Appends the lookouts of a tile that lie east of this region's and aren't among the scouted ones.</summary>
    public void PopulateScoutableScoutingLandmarks(List<LandmarkSpawner> list, WorldTile tile,
        IReadOnlyList<LandmarkSpawner> scoutedLandmarks)
    {
        // Without a lookout of its own this is null, every comparison with it is false, and
        // nothing is appended. A lookout at the same x is left out as well.
        var ownX = ScoutingLandmark?.WorldPosition.X;
        foreach (var region in tile.Regions.OfType<VoronoiWorldRegion>())
            if (region.ScoutingLandmark is { } lookout && lookout.WorldPosition.X > ownX && !scoutedLandmarks.Contains(lookout))
                list.Add(lookout);
    }

    /// <summary>Of the one that is nearest to this region's lookout.</summary>
    public bool TryReturnClosestScoutableScoutingLandmarkIndex(List<LandmarkSpawner> list, out int index)
    {
        // A region without a lookout measures from the middle of its bounds at height 0.
        var own = ScoutingLandmark?.WorldPosition ?? Bounds.Center.Vector3TopDown(0);
        // MinBy would throw on an empty list of these pairs, hence the -1. On a tie the earlier
        // entry wins: squared distances 50, 20, 20 give index 1.
        index = list.Count == 0 ? -1 : list.Index().MinBy(entry => entry.Item.WorldPosition.DistanceToSquared(own)).Index;
        return index >= 0;
    }

    protected override void OnEntered()
    {
        foreach (var triggerable in EnterTriggerables) triggerable.TryTrigger(null);
    }
}
