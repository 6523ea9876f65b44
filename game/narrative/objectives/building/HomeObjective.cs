namespace WrackleGame;

/// <summary>So many drifters have a bed of their own at one time.</summary>
public sealed class HomeObjective : QuestObjectiveBase
{
    [Authored] int _amount = 1;

    static int HomesCount => Community.PlayerCommunity?.Agents.FindCount(drifter => drifter.ReservedHouse.Exists()) ?? 0;

    public override bool IsCompleted() => base.IsCompleted() || HomesCount >= _amount;

    public override void Initialize()
    {
        if (!InitializeIsCompleted()) Listen(GameEventType.AgentHouseUpdated, OnHouseUpdated);
    }

    public override string GetNonLocalizedDescription() => "Build Homes";

    public override bool TryGetProgressValues(out int currentValue, out int goalValue)
    {
        (currentValue, goalValue) = (IsCompleted() ? _amount : HomesCount, _amount);
        return true;
    }

    void OnHouseUpdated(GameEvent? gameEvent)
    {
        if (IsCompleted()) SetCompleted(true, false);
        ReportProgress();
    }
}
