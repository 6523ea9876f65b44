namespace WrackleGame;

/// <summary>Runs a generator's passes without a world and shows their graph; the button throws the dice anew.</summary>
public sealed class TileGraphShow : Component
{
    [Authored(Default = "game")] GameSettings _settings = null!;
    [Authored] TileGenerator _generator = null!;
    [Authored] DebugMap _map = null!;
    [Authored] Button _generateButton = null!;

    int _seed;

    protected override void OnCreated()
    {
        GameSettings.SetInstance(_settings);
        _generateButton.Clicked.Add(Generate);
    }

    protected override void OnStarted() => Generate();

    void Generate()
    {
        Dice.Shared.Seed = ++_seed;
        var generator = (TileGenerator)_generator.Copy();
        generator.Initialize(isStartingTile: false);
        Routines.RunToEnd(generator.RunPasses());
        _map.Initialize(generator);
    }
}
