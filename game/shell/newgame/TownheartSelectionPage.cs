namespace WrackleGame;

/// <summary>What the town grows around. Shown only when there are several to choose from.</summary>
public sealed class TownheartSelectionPage : GameSetupPage
{
    [Authored] TownheartToggle[] _toggles = [];

    public override bool Activate() => _toggles.Length > 1 && base.Activate();

    public override GameSetup Apply(GameSetup setup) =>
        Array.Find(_toggles, toggle => toggle.IsOn) is { } chosen
            ? setup with { TownheartProperties = chosen.TownheartProperties }
            : setup;
}

public sealed class TownheartToggle : ChoiceCard
{
    [Authored] BuildableProperties _townheartProperties = null!;

    public BuildableProperties TownheartProperties => _townheartProperties;
}
