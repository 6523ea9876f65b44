using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Everybody who lives through a quiet night sleeps in it.</summary>
sealed class SleepAftermath : IAftermath
{
    readonly List<Agent> _sleepless = [.. Community.PlayerCommunity!.Agents];

    public void Watch() => _sleepless.RemoveAll(drifter => !drifter.Exists() || !drifter.IsAlive || drifter.IsSleeping);

    public IEnumerable<string> FindFaults() => _sleepless.Select(
        drifter => $"{drifter.Name} didn't sleep all night: {drifter.Assignment?.Project}, {drifter.Vitals.Rest.Project}");
}
