namespace WrackleGame;

/// <summary>Lasts until so many days have ended.</summary>
public abstract class DayTimedMoraleEffect : MoraleEffect
{
    [Serializable]
    public sealed class DayTimedPersistentData(DayTimedMoraleEffect effect) : BasePersistentData(effect)
    {
        public int CurrentDay = effect.CurrentDay;
        public bool Active = effect._active;
    }

    [Authored] int _days = 3;

    bool _active;

    public int CurrentDay { get; private set; }

    public override bool IsActive() => _active;

    public override BasePersistentData ReturnPersistentData() => new DayTimedPersistentData(this);

    public override void Restore(BasePersistentData persistentData)
    {
        var saved = (DayTimedPersistentData)persistentData;
        (CurrentDay, _active) = (saved.CurrentDay, saved.Active);
    }

    protected override void Subscribe() => Listen(GameEventType.DayEnded, _ =>
    {
        if (IsActive() && ++CurrentDay >= _days) Deactivate();
    });

    protected override void Activate()
    {
        (CurrentDay, _active) = (0, true);
        base.Activate();
    }

    protected override void Deactivate()
    {
        _active = false;
        base.Deactivate();
    }
}

public sealed class GameStartedMoraleEffect : DayTimedMoraleEffect
{
    public override bool IsActive() => base.IsActive() && _agent.IsInPlayerCommunity();

    protected override void Subscribe()
    {
        base.Subscribe();
        ListenToTown(GameEventType.NewGameStart, _ => Activate());
    }
}

public sealed class JoinedCommunityMoraleEffect : DayTimedMoraleEffect
{
    public override bool IsActive() => base.IsActive() && _agent.InPlayerCommunity();

    protected override void Subscribe()
    {
        base.Subscribe();
        ListenToDrifter(GameEventType.AgentAddedToPlayerCommunity, _ => Activate());
    }
}

/// <summary>A developer's thumb on the scale, a point at a time. It isn't saved.</summary>
public sealed class DebugMoraleEffect : DayTimedMoraleEffect
{
    int _points;

    public override bool IsActive() => base.IsActive() && _points != 0;

    public override int ReturnModifier() => _points;

    public override string ReturnDescription() => "Debug Morale Modifer";

    protected override void Subscribe()
    {
        base.Subscribe();
        ListenToDrifter(GameEventType.AgentMoraleDebug_Add, _ => Change(1));
        ListenToDrifter(GameEventType.AgentMoraleDebug_Remove, _ => Change(-1));
    }

    protected override void Deactivate()
    {
        _points = 0;
        base.Deactivate();
    }

    void Change(int points)
    {
        if ((_points += points) == 0) Deactivate();
        else Activate();
    }
}
