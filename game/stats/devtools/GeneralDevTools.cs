namespace WrackleGame;

/// <summary>The developer's hold on speed, time and what is drawn.</summary>
public sealed class GeneralDevTools : Component
{
    public struct SpeedButton
    {
        [Authored] public GameSpeed Speed;
        [Authored] public Button Button;
    }

    static readonly PerScene<GeneralDevTools?> Current = new(() => null);

    [Authored] SpeedButton[] _speedButtons = [];
    [Authored] Toggle _waterToggle = null!;
    [Authored] Toggle _autosaveToggle = null!;
    [Authored] Toggle _resourceVisualToggle = null!;
    [Authored] Button _nextDayButton = null!;
    /// <summary>Shows the id of the guide's page that was opened last, to be copied into links.</summary>
    [Authored] InputField _survivalGuideIDField = null!;

    /// <summary>Shelves show no items, to measure what they cost.</summary>
    public static bool ResourceVisualsDisabled => Unlocked is { _resourceVisualToggle.IsOn: false };

    public static bool DisableAutosave => Unlocked is { _autosaveToggle.IsOn: false };

    [OnlyAlive] static GeneralDevTools? Unlocked => DevTools.Unlocked ? Current.Value.OrNull() : null;

    protected override void OnCreated()
    {
        Current.Value = this;
        foreach (var entry in _speedButtons) entry.Button.Clicked.Add(() => SetSpeed(entry.Speed));
        _waterToggle.ValueChanged.Add(_ => TogglePauseWater());
        _resourceVisualToggle.ValueChanged.Add(_ => GameEventDispatcher.Dispatch(GameEventType.DevTools_UpdateResourceVisuals));
        _nextDayButton.Clicked.Add(NextDay);
        GameEventDispatcher.AddListener(GameEventType.SurvivalGuidePageOpened, OnSuvivalGuidePageOpened);
    }

    public static void SetSpeed(GameSpeed speed) => GameSpeedManager.SetGameSpeed(speed, sendEvent: false);

    public static void TogglePauseWater() => WaterManager.Instance.OrNull()?.PauseWater();

    /// <summary>As a share of the day's length.</summary>
    public static void SetGameTime(float time) => GameManager.TimeManager?.CurrentDay?.SetPercentualTime(time);

    public static void NextDay() => GameManager.TimeManager?.NextDay();

    void OnSuvivalGuidePageOpened(GameEvent? gameEvent)
    {
        if (gameEvent is StringEvent page) _survivalGuideIDField.Text = page.Data;
    }
}
