/*
 * Morale effects that run for a fixed time after a trigger. The base class keeps the timer and the
 * flag, saves and restores both, and ends the effect from Update. Subclasses only choose an event
 * in Subscribe and call Activate, directly or through ActivateForAnother, and each new call starts
 * the time over.
 */
namespace WrackleGame;

/// <summary>Lasts some seconds from the last time that it was set off; it never stacks.</summary>
public abstract class SecondsTimedMoraleEffect : MoraleEffect
{
    [Serializable]
    public sealed class SecondsTimedPersistentData(SecondsTimedMoraleEffect effect) : BasePersistentData(effect)
    {
        public float CurrentTimer = effect.CurrentTimer;
        public bool Active = effect._active;
    }

    [Authored] float _seconds = 900;

    bool _active;

    public float CurrentTimer { get; private set; }

    public override bool IsActive() => _active;

    public override void Update()
    {
        // The timer counts up and only while active: with 900 seconds, the first update that
        // brings it to 900 or more ends the effect.
        if (_active && (CurrentTimer += Clock.Delta) >= _seconds) Deactivate();
    }

    public override BasePersistentData ReturnPersistentData() => new SecondsTimedPersistentData(this);

    public override void Restore(BasePersistentData persistentData)
    {
        // The fields are set directly, because Activate would put the saved timer back to 0.
        var saved = (SecondsTimedPersistentData)persistentData;
        (CurrentTimer, _active) = (saved.CurrentTimer, saved.Active);
    }

    /// <summary>
    /// A trigger during a running effect only sets the timer back: set off again at 600 of 900
    /// seconds, it lasts another 900 from there. The state is set before the base call, so IsActive
    /// is already true there.
    /// </summary>
    protected override void Activate()
    {
        (CurrentTimer, _active) = (0, true);
        base.Activate();
    }

    protected override void Deactivate()
    {
        // Cleared before the base call, so that IsActive already answers false during it.
        _active = false;
        base.Deactivate();
    }

    protected void ActivateForAnother(GameEvent? gameEvent)
    {
        // The drifter's own event is passed over, as is null or an event that isn't an AgentEvent.
        if (gameEvent is AgentEvent news && news.Agent != _agent) Activate();
    }
}

public sealed class BirdLeftMoraleEffect : SecondsTimedMoraleEffect
{
    protected override void Subscribe() => ListenToTown(GameEventType.BirdRemovedFromCommunity, gameEvent =>
    {
        if (gameEvent is BirdEvent news && news.Bird.IsInPlayerCommunity()) Activate();
    });
}

public sealed class BirdRescuedMoraleEffect : SecondsTimedMoraleEffect
{
    protected override void Subscribe() => ListenToTown(GameEventType.BirdRescue, _ => Activate());
}

public sealed class DrifterDiedMoraleEffect : SecondsTimedMoraleEffect
{
    protected override void Subscribe() => ListenToTown(GameEventType.AgentDeath, ActivateForAnother);
}

public sealed class DrifterRescuedMoraleEffect : SecondsTimedMoraleEffect
{
    protected override void Subscribe() => ListenToTown(GameEventType.AgentRescue, ActivateForAnother);
}

public sealed class ResearchMoraleEffect : SecondsTimedMoraleEffect
{
    protected override void Subscribe() => ListenToTown(GameEventType.ResearchFinished, _ => Activate());
}

public sealed class ScoutedAreaMoraleEffect : SecondsTimedMoraleEffect
{
    protected override void Subscribe() => ListenToTown(GameEventType.RegionScouted, _ => Activate());
}

/// <summary>Getting out of the water doesn't end it: clothes take their time to dry.</summary>
public sealed class IsSwimmingMoraleEffect : SecondsTimedMoraleEffect
{
    protected override void Subscribe()
    {
        ListenToDrifter(GameEventType.AgentTerrainChanged, _ => CheckWater());
        // A drifter may already be in the water when it subscribes, and no terrain change would
        // tell of that.
        CheckWater();
    }

    void CheckWater()
    {
        if (_agent.IsInWater) Activate();
    }
}

public sealed class DistanceTravelledMoraleEffect : SecondsTimedMoraleEffect
{
    [Authored] float _travelRequirement = 1000;

    public float CurrentDistance { get; private set; }

    protected override void Subscribe() => ListenToTown(GameEventType.WorldMapMoved, gameEvent =>
    {
        // The sum must exceed the requirement: with 1000, a total of exactly 1000 does nothing
        // yet. If 990 has been covered and 30 is added, the effect starts and the sum returns to
        // 0, so the 20 left over are not carried on.
        if (gameEvent is not MovementEvent movement || (CurrentDistance += movement.Distance) <= _travelRequirement) return;
        CurrentDistance = 0;
        Activate();
    });
}
