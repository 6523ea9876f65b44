/*
 * Keeps a list of the scene's communities, which each one joins on construction and in which
 * PlayerCommunity finds the first of type Player.
 */
namespace WrackleGame;

public enum CommunityType { Regular = 0, Player = 1, Abandoned = 2 }

/// <summary>A town and those who live in it.</summary>
public class Community
{
    static readonly PerScene<List<Community>> All = new(() => []);

    public Community(string name, CommunityType type)
    {
        Name = name;
        Type = type;
        // CommunityPersistentData.Restore drops the new object and relies on this to keep it.
        All.Value.Add(this);
    }

    public static IReadOnlyList<Community> Communities => All.Value;

    /// <summary>None before a run exists.</summary>
    public static Community? PlayerCommunity => All.Value.Find(community => community.Type == CommunityType.Player);

    public string Name { get; set; }
    public CommunityType Type { get; }
    public List<Agent> Agents { get; } = [];
}
