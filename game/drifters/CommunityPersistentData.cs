namespace WrackleGame;

[Serializable]
public sealed class CommunityPersistentData
{
    public string Name;
    public CommunityType Type;

    public CommunityPersistentData(Community community)
    {
        Name = community.Name;
        Type = community.Type;
    }

    /// <summary>After every community's record was made.</summary>
    public void PopulateReferences() { }

    public void Restore() => _ = new Community(Name, Type);

    /// <summary>After every object of the game was made again.</summary>
    public void RestoreReferences() { }
}
