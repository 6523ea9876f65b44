namespace WrackleGame;

public sealed class ScenarioSelectionPage : GameSetupPage
{
    [Authored] ScenarioToggle[] _scenarioToggles = [];

    public override bool IsCompleted => Chosen.Exists();

    [OnlyAlive] ScenarioToggle? Chosen => Array.Find(_scenarioToggles, toggle => toggle.IsOn);

    public override GameSetup Apply(GameSetup setup) => Chosen is { } chosen
        ? setup with { IsTutorial = chosen.IsTutorial, TileProperties = chosen.TileProperties, HasStory = chosen.HasStory }
        : setup;
}

public sealed class ScenarioToggle : ChoiceCard
{
    [Authored] bool _isTutorial;

    /// <summary>Its world, where that isn't the usual one.</summary>
    [Authored] TileProperties? _tileProperties;

    public bool IsTutorial => _isTutorial;
    public TileProperties? TileProperties => _tileProperties;

    /// <summary>A classic world has no free places for a story.</summary>
    public bool HasStory => _tileProperties?.GameMode != GameMode.Classic;
}
