namespace WrackleGame;

/// <summary>Shows how far the day has come, and which one it is.</summary>
public sealed class DayClock : SceneBehaviour
{
    [Authored] Image _night = null!;
    [Authored] Image _daytime = null!;
    [Authored] Transform _needle = null!;
    [Authored] Label _dayText = null!;
    [Authored] Label _hourText = null!;
    [Authored] TermRef _dayTerm;

    ClockTime _shown;

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.DayStarted, ShowDay);
        Texts.LanguageChanged.Value.Add(ShowText);
        ShowDay(null);
    }

    protected override void OnFrame()
    {
        if (!TimeManager.TryReturnCurrentDay(out var day)) return;
        // A needle that never rests costs a new picture of the HUD in every frame.
        if (day.ClockTime == _shown) return;
        _shown = day.ClockTime;
        var angles = _needle.LocalRotation.Euler();
        _needle.LocalRotation = Angles.FromEuler(angles with { Z = -360f * _shown.DayProgress });
        _hourText.Text = _shown.ToString();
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
