namespace WrackleGame;

/// <summary>So many drifters have a bed of their own at one time.</summary>
public sealed class HomeObjective : QuestObjectiveBase
{
    [Authored] int _amount = 1;

    /// <summary>In a town of fewer drifters, as after a death, it is enough that each has one.</summary>
    [Authored] bool _isMetByEverybody;

    static List<Agent> Drifters => Community.PlayerCommunity?.Agents ?? [];

    /// <summary>Beds in a house that is being taken down are kept in case that is called off, but they are no homes.</summary>
    static int HomesCount => Drifters.FindCount(drifter => drifter.ReservedHouse.OrNull() is { Buildable.IsLeaving: false });

    int Goal => _isMetByEverybody ? Math.Clamp(Drifters.Count, 1, _amount) : _amount;

    public override bool IsCompleted() => base.IsCompleted() || HomesCount >= Goal;

    public override void Initialize()
    {
        if (InitializeIsCompleted()) return;
        Listen(GameEventType.AgentHouseUpdated, OnHouseUpdated);
        Listen(GameEventType.BuildPhaseUpdated, OnHouseUpdated);
        if (_isMetByEverybody) Listen(GameEventType.AgentDeath, OnHouseUpdated);
    }

    public override string GetNonLocalizedDescription() => "Build Homes";

    public override bool TryGetProgressValues(out int currentValue, out int goalValue)
    {
        (currentValue, goalValue) = (IsCompleted() ? Goal : HomesCount, Goal);
        return true;
    }

    void OnHouseUpdated(GameEvent? gameEvent)
    {
        if (IsCompleted()) SetCompleted(true, false);
        ReportProgress();
    }
}
