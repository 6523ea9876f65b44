/*
 * Finds boats that never get home: Begin reclaims the enabled boats, Watch collects those at their
 * own town berth, and FindFaults names the rest, except where the world is not interactable.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Every boat of the town lies in its berth at some time of a quiet day.</summary>
sealed class BoatAftermath : IAftermath
{
    readonly HashSet<Boat> _seenAtHome = [];

    static IEnumerable<Boat> Boats => Scenes.FindAll<Boat>().Where(boat => boat.IsEnabled());

    public void Begin()
    {
        foreach (var boat in Boats) boat.Reclaim();
    }

    /// <summary>
    /// The set only grows, so one frame at home clears a boat for good.
    /// </summary>
    public void Watch() => _seenAtHome.UnionWith(
        Boats.Where(boat => boat.TownMooringPoint.Exists() && boat.CurrentMooringPoint == boat.TownMooringPoint));

    public IEnumerable<string> FindFaults() =>
        from boat in Boats
        where !_seenAtHome.Contains(boat) && WorldManager.IsInteractable(boat.Transform.Position)
        select $"{boat.Buildable.Name} never came home: at {boat.CurrentMooringPoint}, of {boat.Buildable.Community}, "
            + $"with {boat.Captain}, for {boat.ReclaimProject}";
}
