namespace WrackleGame;

/// <summary>So many drifters have a bed of their own at one time.</summary>
public sealed class HomeObjective : QuestObjectiveBase
{
    [Authored] int _amount = 1;

    static List<Agent> Drifters => Community.PlayerCommunity?.Agents ?? [];

    /// <summary>Beds in a house that is being taken down are kept in case that is called off, but they are no homes.</summary>
    static int HomesCount => Drifters.FindCount(drifter => drifter.ReservedHouse.OrNull() is { Buildable.IsLeaving: false });

    public override bool IsCompleted() => base.IsCompleted() || HomesCount >= _amount;

    public override void Initialize()
    {
        if (InitializeIsCompleted()) return;
        Listen(GameEventType.AgentHouseUpdated, OnHouseUpdated);
        Listen(GameEventType.BuildPhaseUpdated, OnHouseUpdated);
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
