/*
 * Splits the choice into filters for tiles and regions, a direct pick, and a pick in two steps:
 * IsBetterPick, then ConfirmBestPick.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Judges the places that the world offers for a landmark which the story needs.</summary>
public interface ILandmarkPicker
{
    LandmarkSpawner? BestPick { get; }
    ScoutingState MaximumScoutingState => ScoutingState.Selected;

    bool CanPickFrom(TileGeneratorBase tileGenerator);
    bool SkipRegion(IWorldRegion region);
    bool SetBestPick(LandmarkSpawner spawner);
    bool IsBetterPick(LandmarkSpawner spawner);
    bool ConfirmBestPick(LandmarkSpawner spawner);
    bool TryGetNextWorldTile([NotNullWhen(true)] out WorldTile? tile, World world);

    /// <summary>
    /// True also when BestPick was set by an earlier call and none of these was taken.
    /// </summary>
    bool SetBestPick(IReadOnlyList<LandmarkSpawner> spawners)
    {
        foreach (var spawner in spawners) SetBestPick(spawner);
        return BestPick is not null;
    }
}
