namespace WrackleGame;

public sealed class DataSettings : Asset
{
    const int MostDraws = 50;

    [Authored] NameGenerator[] _communityNameGenerators = [];
    [Authored] int _communityCharacterLimit = 24;
    [Authored] int _pooledAnalyticsCallIntervalTime = 600;

    public int CommunityCharacterLimit => _communityCharacterLimit;
    public int PooledAnalyticsCallIntervalTime => _pooledAnalyticsCallIntervalTime;

    public void GenerateCommunityNames(List<string> names)
    {
        foreach (var generator in _communityNameGenerators) generator.AddAllNames(names);
    }

    public string ReturnRandomCommunityName()
    {
        var name = "";
        for (var i = 0; i < MostDraws; i++)
        {
            name = _communityNameGenerators.GetRandom().ReturnName();
            if (name.Length <= _communityCharacterLimit) return name;
        }
        return name[.._communityCharacterLimit];
    }
}
