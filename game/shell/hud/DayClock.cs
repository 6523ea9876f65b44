namespace WrackleGame;

/// <summary>Shows how far the day has come, and which one it is.</summary>
public sealed class DayClock : SceneBehaviour
{
    const int MinutesOfDay = 24 * 60;

    /// <summary>The day begins with the sun already up.</summary>
    const int FirstHour = 6;

    [Authored] Image _night = null!;
    [Authored] Image _daytime = null!;
    [Authored] Transform _needle = null!;
    [Authored] Label _dayText = null!;
    [Authored] Label _hourText = null!;
    [Authored] TermRef _dayTerm;

    int _shownMinutes = -1;

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.DayStarted, ShowDay);
        Texts.LanguageChanged.Value.Add(ShowText);
        ShowDay(null);
    }

    protected override void OnDestroyed()
    {
        GameEventDispatcher.RemoveListener(GameEventType.DayStarted, ShowDay);
        Texts.LanguageChanged.Value.Remove(ShowText);
    }

    protected override void OnFrame()
    {
        if (!TimeManager.TryReturnCurrentDay(out var day)) return;
        // Whole tens of minutes: a running count would only flicker, and a needle that never rests costs a new picture of the HUD
        // in every frame.
        var minutes = (int)(day.NormalizedDayProgress.Clamp01() * MinutesOfDay / 10) * 10;
        if (minutes == _shownMinutes) return;
        _shownMinutes = minutes;
        var angles = _needle.LocalRotation.Euler();
        _needle.LocalRotation = Angles.FromEuler(angles with { Z = -360f * minutes / MinutesOfDay });
        _hourText.Text = $"{(minutes / 60 + FirstHour) % 24}:{minutes % 60:00}";
    }

    void ShowDay(GameEvent? gameEvent)
    {
        if (TimeManager.TryReturnCurrentDay(out var day))
        {
            _night.FillAmount = day.NighttimeLength / day.DayLength;
            _daytime.FillAmount = day.DaytimeLength / day.DayLength;
        }
        ShowText();
    }

    void ShowText() => _dayText.Text = _dayTerm.Text;
}
