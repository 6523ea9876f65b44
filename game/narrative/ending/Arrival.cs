namespace WrackleGame;

/// <summary>What the ending knows of the town that reached it. The town itself is gone with its scene.</summary>
/// <param name="Crew">Whoever has been aboard longest comes first: the first mate.</param>
public sealed record Arrival(string TownName, int Day, IReadOnlyList<Arrival.Member> Crew)
{
    public sealed record Member(
        string Name, AgentProfile? Profile, DrifterLookProperties Look, DrifterLookProperties.Indices LookIndices);

    static readonly PerProcess<Arrival?> Recorded = new(() => null);

    /// <summary>None where the ending is only looked at.</summary>
    public static Arrival? Latest => Recorded.Value;

    public static void Record()
    {
        var town = Community.PlayerCommunity!;
        var crew = town.Agents.Where(drifter => drifter.IsAlive).Select(drifter => drifter.Descriptor);
        Recorded.Value = new(town.Name, GameManager.TimeManager!.Days.Count,
            [.. crew.Select(one => new Member(one.Name, one.AgentProfile, one.LookProperties, one.LookIndices))]);
    }
}
