/*
 * Completes when the game speed meets an authored comparison, be it at Initialize or on a later
 * change of speed; both go through Fits.
 */
namespace WrackleGame;

public sealed class GameSpeedObjective : QuestObjectiveBase
{
    [Authored] GameSpeed _gameSpeed = GameSpeed.One;
    [Authored] ComparisonType _comparisonType;

    public override bool IsCompleted() => base.IsCompleted() || Fits(GameSpeedManager.GameSpeed);

    public override void Initialize()
    {
        if (!InitializeIsCompleted())
            CompleteOn<GameSpeedChangedEvent>(GameEventType.GameSpeedChange, news => Fits(news.GameSpeed));
    }

    public override string GetNonLocalizedDescription() => $"Set Game Speed: {_comparisonType} {_gameSpeed}";

    public override string? GetParameterValue(string name) =>
        name == "GAMESPEED" ? $"{_gameSpeed}" : base.GetParameterValue(name);

    /// <summary>
    /// Compares the enum's underlying numbers, so their order decides which speed ranks higher.
    /// </summary>
    bool Fits(GameSpeed speed) => ((int)speed).Compare(_comparisonType, (int)_gameSpeed);
}
