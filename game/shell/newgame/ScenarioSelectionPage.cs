namespace WrackleGame;

public sealed class ScenarioSelectionPage : GameSetupPage
{
    [Authored] ScenarioToggle[] _scenarioToggles = [];

    public override bool IsCompleted => Chosen.Exists();

    [OnlyAlive] ScenarioToggle? Chosen => Array.Find(_scenarioToggles, toggle => toggle.IsOn);

    public override GameSetup Apply(GameSetup setup) =>
        Chosen is { } chosen ? setup with { IsTutorial = chosen.IsTutorial } : setup;
}

public sealed class ScenarioToggle : AnimatedToggle
{
    [Authored] bool _isTutorial;

    public bool IsTutorial => _isTutorial;
}
