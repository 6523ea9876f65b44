namespace WrackleGame;

public sealed class SessionSettings : Asset
{
    [Authored] StartingScenarioProperties _startingScenario = null!;

    public StartingScenarioProperties StartingScenario => _startingScenario;
}

/// <summary>With whom and with what a new game begins.</summary>
public sealed class StartingScenarioProperties : Asset
{
    [Authored] int _inhabitants = 3;
    [Authored] float _inhabitantSpawnRadius = 25;
    [Authored] BuildableProperties _townheart = null!;
    [Authored] CountedItemProperty[] _startingResources = [];
    [Authored] Vector3 _positionTownheart;

    public int Inhabitants => _inhabitants;
    public float InhabitantSpawnRadius => _inhabitantSpawnRadius;

    /// <summary>For a run that was started without a choice.</summary>
    public BuildableProperties Townheart => _townheart;
    public CountedItemProperty[] StartingResources => _startingResources;
    public Vector3 PositionTownheart => _positionTownheart;
}
