using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Runs the days and nights of a run. A day is one pass through an authored curve of light: daytime where the curve lies in the
/// day's range, night where it doesn't. The simulation takes its time step from here, so a night that is slept through speeds up
/// everything.
/// </summary>
public sealed partial class TimeManager : SceneBehaviour
{
    const float Asleep = 0.75f;

    [Authored] Curve _dayNightCycle = null!;
    [Authored] RangedFloat _dayRange = new(0.5f, 1);
    [Authored] bool _forceMiddayStart = true;
    [Authored] int _hoursInDay = 24;
    [Authored] float _sleepTimeScale = 20;

    readonly List<Day> _days = [];
    float _scale = 1;
    float _dayDuration, _cycleDuration;
    float _middayValue;
    /// <summary>Seconds into a day, when the light first stands highest.</summary>
    float _midday;
    bool _applySleepSpeed;

    public IReadOnlyList<Day> Days => _days;

    public Day? CurrentDay { get; private set; }

    /// <summary>Seconds played since the game scene started.</summary>
    public float CurrentPlayTime { get; set; }

    /// <summary>Seconds played before the loaded save was made.</summary>
    public float LastSavedPlayTime { get; set; }

    public bool Initialized { get; private set; }

    /// <summary>Game time of the last frame, faster while the town sleeps.</summary>
    public float DeltaTime { get; private set; }

    /// <summary>The days of the run with today, which makes it today's number. 0 outside a game.</summary>
    public static int DayCount => GameManager.TimeManager?.Days.Count ?? 0;

    public static float CycleDuration => GameManager.TimeManager?._cycleDuration ?? 0;

    public static float DayDuration => GameManager.TimeManager?._dayDuration ?? 0;

    /// <summary>The time step of everything that lives, grows or is made.</summary>
    public static float GetDeltaTime() => GameManager.TimeManager?.DeltaTime ?? Clock.Delta;

    public static bool TryReturnInstance([NotNullWhen(true)] out TimeManager? time) => (time = GameManager.TimeManager).Exists();

    public static bool ReturnIsDayTime() => GameManager.TimeManager?.CurrentDay is not { DayTime: Day.E_DayTime.Night };

    public static bool TryReturnCurrentDay([NotNullWhen(true)] out Day? day) =>
        (day = GameManager.TimeManager?.CurrentDay) is not null;

    public float ReturnTotalTimePlayed() => CurrentPlayTime + LastSavedPlayTime;

    public string ReturnTimeInHoursMinutes(bool includeUnits) => ReturnTimeInHoursMinutes(ReturnTotalTimePlayed(), includeUnits);

    public static string ReturnTimeInHoursMinutes(float seconds, bool includeUnits)
    {
        var hours = Numbers.FloorToInt(seconds / 3600);
        var minutes = Numbers.FloorToInt((seconds - hours * 3600) / 60);
        return includeUnits ? $"{hours}h:{minutes:00}m" : $"{hours}:{minutes:00}";
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        GameEventDispatcher.AddListener(GameEventType.NighttimeStarted, OnNighttimeStarted);
    }

    /// <summary>Begins the first day of a new game.</summary>
    public void Initialize()
    {
        MeasureCycle();
        NextDay();
        Initialized = true;
    }

    public void Restore(IEnumerable<DayPersistentData> days)
    {
        MeasureCycle();
        _days.Clear();
        _days.AddRange(days.Select(saved => new Day(_dayDuration, _cycleDuration - _dayDuration, _hoursInDay, saved)));
        CurrentDay = _days[^1];
        CurrentDay.Report.Start();
        Initialized = true;
    }

    public void NextDay()
    {
        if (CurrentDay is { } ended)
        {
            ended.Finish();
            new DayEvent(GameEventType.DayEnded, ended, _days).Dispatch();
        }
        CurrentDay = new(_dayDuration, _cycleDuration - _dayDuration, _hoursInDay);
        _days.Add(CurrentDay);
        new DayEvent(GameEventType.DayStarted, CurrentDay, _days).Dispatch();
    }

    /// <summary>Where the day begins and ends on the curve, sampled each second.</summary>
    void MeasureCycle()
    {
        _scale = GameManager.TryGetRunSettings(out var settings) ? settings.DayNightCycleScale : 1;
        if (_dayNightCycle.Keys.Count < 2) return;
        var (first, last) = (_dayNightCycle.First.Time, _dayNightCycle.Last.Time);
        float? dayStart = null, dayEnd = null;
        _middayValue = 0;
        for (var t = first; t <= last; t++)
        {
            var light = _dayNightCycle.Evaluate(t);
            if (light > _middayValue) (_middayValue, _midday) = (light, (t - first) * _scale);
            if (_dayRange.ReturnContainsValue(light)) dayStart ??= t;
            else dayEnd ??= t - 1;
        }
        _cycleDuration = (last - first) * _scale;
        _dayDuration = ((dayEnd ?? last) - (dayStart ?? first)) * _scale;
    }

    protected override void OnFrame()
    {
        ShaderGlobals.Values.Set("_UNSCALED_TIME", Clock.UnscaledNow);
        if (!Initialized) return;
        CurrentPlayTime += Clock.UnscaledDelta;
        DeltaTime = 0;
        if (CurrentDay is { } day && UIManager.State != UIState.GameTimePaused)
        {
            DeltaTime = ReturnStep(day);
            if (day.ProgressCycle(DeltaTime)) NextDay();
        }
        UpdateNightLights();
    }

    float ReturnStep(Day day)
    {
        if (day.DayTime == Day.E_DayTime.Day) _applySleepSpeed = false;
        // Once on, it stays until morning, though some rise early.
        else _applySleepSpeed |= ReturnSleepingShare() > Asleep;
        // Real time, whatever the game's speed; but a stopped game stands still at night too.
        return _applySleepSpeed && Clock.TimeScale > 0 ? Clock.UnscaledDelta * _sleepTimeScale : Clock.Delta;
    }

    static float ReturnSleepingShare()
    {
        if (Community.PlayerCommunity?.Agents is not { Count: > 0 } agents) return 0;
        return (float)agents.Count(agent => agent.IsSleeping) / agents.Count;
    }

    /// <summary>The light of the moment: 0 in the night, 1 at noon.</summary>
    public float ReturnDayNightBlend()
    {
        if (CurrentDay is not { } day) return 1;
        var isFirstMorning = _days.Count == 1 && day.CurrentTime < _midday;
        var light = _forceMiddayStart && isFirstMorning ? _middayValue : LightAt(day.CurrentTime);
        AudioManager.SetDayTimeParameter(light);
        return light;
    }

    // A longer day passes through the same curve more slowly.
    float LightAt(float time) => _dayNightCycle.Evaluate(_dayNightCycle.First.Time + time / _scale);

    void OnNighttimeStarted(GameEvent? gameEvent) => NotificationHandler.OnDailyReportAvailable(_days.Count - 1);
}
