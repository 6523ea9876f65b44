namespace WrackleGame;

/// <summary>Get so far east, perhaps within so many days.</summary>
public sealed class DistanceTraveledAchievement : AchievementBase
{
    [Authored] float _requirement = 42000;
    /// <summary>Below 0 there is none.</summary>
    [Authored] int _dayLimit = -1;

    bool IsTooLate => _dayLimit >= 0 && _dayLimit < Days.Count;

    protected override void Initialize()
    {
        if (IsTooLate) return;
        Listeners.Add<MovementEvent>(GameEventType.TownheartMoved, OnMoved);
        Listeners.Add<MovementEvent>(GameEventType.WorldMapMoved, OnMoved);
        if (_dayLimit >= 0) Listeners.Add(GameEventType.DayEnded, OnDayEnded);
    }

    void OnMoved(MovementEvent move) =>
        UnlockIf(GameManager.WorldManager?.World?.ReturnDistanceEast(move.PositionTo) >= _requirement);

    void OnDayEnded()
    {
        if (IsTooLate) Uninitialize();
    }
}
