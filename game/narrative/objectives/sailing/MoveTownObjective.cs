/*
 * Completes when the town has arrived, with IsArrived as the test and OnArrived as the response,
 * both open to subclasses. CheckArrival joins the two: it runs at each stop and, unless
 * _checkOnlyOnMoveEnd is set, also at the end of frames under way.
 */
namespace WrackleGame;

/// <summary>Sail the town anywhere. Its kinds ask for a certain place.</summary>
public class MoveTownObjective : QuestObjectiveBase
{
    /// <summary>Otherwise passing by is enough.</summary>
    [Authored] bool _checkOnlyOnMoveEnd = true;

    /// <summary>Being there already doesn't count.</summary>
    [Authored] bool _alwaysStartFalse;

    /// <summary>
    /// With _alwaysStartFalse the position is ignored here, so completion has to come through
    /// CheckArrival.
    /// </summary>
    public override bool IsCompleted() => base.IsCompleted() || (!_alwaysStartFalse && IsArrived());

    public override void Initialize()
    {
        if (InitializeIsCompleted()) return;
        Listen(GameEventType.WorldMapStoppedMoving, OnStoppedMoving);
        if (!_checkOnlyOnMoveEnd) Listen(GameEventType.WorldMapStartedMoving, _ => FinalUpdate.RegisterEndOfFrame(CheckArrival));
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        FinalUpdate.UnregisterEndOfFrame(CheckArrival);
    }

    public override string GetNonLocalizedDescription() => "Move Town";

    /// <summary>
    /// False while the town moves, so checks under way help only a subclass with its own test.
    /// </summary>
    protected virtual bool IsArrived() => WorldManager.MapTownheart is { DidMove: true, IsMoving: false };

    protected virtual void OnArrived() => SetCompleted(true, true);

    void OnStoppedMoving(GameEvent? gameEvent)
    {
        // Taken off first, so the frame check doesn't go on after the stop.
        FinalUpdate.UnregisterEndOfFrame(CheckArrival);
        CheckArrival();
    }

    void CheckArrival()
    {
        if (IsArrived()) OnArrived();
    }
}
