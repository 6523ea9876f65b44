namespace WrackleGame;

/// <summary>Have so many drifters in one mood.</summary>
public sealed class HappyGoLucky : AchievementBase
{
    [Authored] MoraleCategoryId _moraleCategoryId;
    [Authored] int _drifterCount;

    protected override void Initialize() => Listeners.Add(GameEventType.AgentMoraleUpdate, OnMoraleUpdated);

    void OnMoraleUpdated() =>
        UnlockIf(Drifters.Count(drifter => drifter.Morale.CurrentMoraleCategory?.Id == _moraleCategoryId) >= _drifterCount);
}
