namespace WrackleGame;

/// <summary>Get so far east, perhaps within so many days.</summary>
public sealed class DistanceTraveledAchievement : AchievementBase
{
    [Authored] float _requirement = 42000;
    /// <summary>Below 0 there is none.</summary>
    [Authored] int _dayLimit = -1;

    static float Distance => GameManager.WorldManager?.World?.DistanceEast ?? 0;

    bool IsTooLate => _dayLimit >= 0 && _dayLimit < Days.Count;

    protected override void Initialize()
    {
        if (IsTooLate) return;
        Listeners.Add(GameEventType.TownheartMoved, () => UnlockIf(Distance >= _requirement));
        if (_dayLimit >= 0) Listeners.Add(GameEventType.DayEnded, OnDayEnded);
    }

    void OnDayEnded()
    {
        if (IsTooLate) Uninitialize();
    }
}
