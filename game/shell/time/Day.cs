/*
 * Counts the game seconds of one day and dispatches an event when daytime and night change over.
 * ProgressCycle adds time and SetPercentualTime jumps to a point; both let UpdateDayTime compare
 * CurrentTime with DaytimeLength. Hour, progress and clock are derived from CurrentTime, so they
 * need no update of their own.
 */
namespace WrackleGame;

/// <summary>One day of a run: daytime, then night.</summary>
public sealed class Day
{
    public enum E_DayTime { Day = 0, Night = 1 }

    /// <summary>Begins a new day.</summary>
    public Day(float daytimeLength, float nighttimeLength, int hours)
        : this(daytimeLength, nighttimeLength, hours, new DailyReport())
    {
        Report.Start();
        // Called directly because DayTime already starts as Day, so UpdateDayTime would see no
        // change and announce nothing.
        SetDayTime(E_DayTime.Day);
    }

    /// <summary>Brings one back from a save; nothing is announced.</summary>
    public Day(float daytimeLength, float nighttimeLength, int hours, DayPersistentData saved)
        : this(daytimeLength, nighttimeLength, hours, saved.Report is null ? new DailyReport() : new(saved.Report))
    {
        CurrentTime = saved.CurrentTime;
        // Sets the property without SetDayTime, which would dispatch an event.
        DayTime = CurrentTime > DaytimeLength ? E_DayTime.Night : E_DayTime.Day;
    }

    Day(float daytimeLength, float nighttimeLength, int hours, DailyReport report)
    {
        DaytimeLength = daytimeLength;
        NighttimeLength = nighttimeLength;
        // DayLength is the sum of the two lengths, so both must be set first. With 600 and 300
        // seconds and 24 hours, an hour lasts 37.5 seconds.
        HourLength = DayLength / hours;
        Report = report;
    }

    public DailyReport Report { get; }

    /// <summary>Seconds of game time since it began.</summary>
    public float CurrentTime { get; private set; }

    /// <summary>
    /// Counts from 0: with hours of 37.5 seconds, second 100 lies in hour 2.
    /// </summary>
    public int CurrentHour => Numbers.FloorToInt(CurrentTime / HourLength);
    public float DayLength => DaytimeLength + NighttimeLength;
    public float DaytimeLength { get; }
    public float NighttimeLength { get; }
    public float HourLength { get; }
    public E_DayTime DayTime { get; private set; }
    public float NormalizedDayProgress => CurrentTime / DayLength;
    public ClockTime ClockTime => ClockTime.At(NormalizedDayProgress);
    /// <summary>True when the day is over.</summary>
    public bool ProgressCycle(float seconds)
    {
        CurrentTime += seconds;
        // At exactly DayLength the day still goes on. Once it is over, DayTime stays as it was and
        // no event is sent.
        if (CurrentTime > DayLength) return true;
        UpdateDayTime();
        return false;
    }

    public void SetPercentualTime(float fraction)
    {
        // Above 1 nothing happens, while a negative fraction counts as 0. Going back from night
        // into daytime announces daytime again.
        if (fraction > 1) return;
        CurrentTime = MathF.Max(fraction, 0) * DayLength;
        UpdateDayTime();
    }

    public void Finish() => Report.Finish();

    void UpdateDayTime()
    {
        // Both comparisons are strict, so at exactly DaytimeLength the present state stays.
        if (DayTime == E_DayTime.Night && CurrentTime < DaytimeLength) SetDayTime(E_DayTime.Day);
        else if (DayTime == E_DayTime.Day && CurrentTime > DaytimeLength) SetDayTime(E_DayTime.Night);
    }

    void SetDayTime(E_DayTime value)
    {
        // Set before the event, so that listeners already read the new value.
        DayTime = value;
        GameEvent.Dispatch(value == E_DayTime.Night ? GameEventType.NighttimeStarted : GameEventType.DaytimeStarted);
    }
}

public sealed class DayEvent(GameEventType type, Day day, IReadOnlyList<Day> days) : GameEvent(type)
{
    public Day Day => day;

    /// <summary>The run's days as they were at that moment.</summary>
    public IReadOnlyList<Day> Days { get; } = [.. days];
}
