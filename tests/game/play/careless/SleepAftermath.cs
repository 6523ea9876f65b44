using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Everybody who lives through a quiet night sleeps in it.</summary>
sealed class SleepAftermath : IAftermath
{
    readonly List<Agent> _sleepless = [.. Community.PlayerCommunity!.Agents];

    public void Watch() => _sleepless.RemoveAll(drifter => !drifter.Exists() || !drifter.IsAlive || IsInBed(drifter));

    public IEnumerable<string> FindFaults() => _sleepless.Select(
        drifter => $"{drifter.Name} didn't sleep all night: {drifter.Assignment?.Project}, {drifter.Vitals.Rest.Project}");

    /// <summary>Not on the deck where the bed has been.</summary>
    static bool IsInBed(Agent drifter) => drifter.IsSleeping
        && drifter.Vitals.Rest.Project?.TargetBuildable is { } place && drifter.Transform.IsChildOf(place.Transform);
}
