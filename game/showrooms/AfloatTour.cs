/*
 * Shows a building site, two building plans and a swimming range without a running game. OnCreated
 * installs the settings, from which OnStarted then takes the ring's colours. After that only the
 * site changes, driven by the clock in OnFrame.
 */
namespace WrackleGame;

/// <summary>Lets things float, be built and be planned without a running game.</summary>
[Order(-1000)]
public sealed class AfloatTour : Component
{
    const float BuildSeconds = 8, FinishedSeconds = 3;

    [Authored] GameSettings _settings = null!;
    [Authored] VisualPrefab _site = null!, _planned = null!;
    [Authored] VisualPrefabPreviewSettings _previewSettings = null!;
    [Authored] CircleWaveHighlighter _ring = null!;
    [Authored] Button _stop = null!;

    protected override void OnCreated() => GameSettings.SetInstance(_settings);

    protected override void OnStarted()
    {
        _stop.Clicked.Add(GameSpeedManager.ToggleGameSpeedZero);
        ShowPlan(new(-6, 0, -4), isValid: true);
        ShowPlan(new(-14, 0, -4), isValid: false);
        var effects = _settings.FXSettings;
        _ring.Initialize(5, range: 10, _ring.Transform.Position, effects.SwimmingRangeHighlighterColor,
            effects.MarkerNotSelectedOutsideSwimmingHighlightRadiusColor);
    }

    /// <summary>
    /// Runs in a cycle of 11 seconds: 4 seconds in gives 0.5, 8 gives 1, and the last three go on
    /// up to 1.375, so SetProgress must accept values above 1.
    /// </summary>
    protected override void OnFrame() => _site.SetProgress(Clock.Now % (BuildSeconds + FinishedSeconds) / BuildSeconds);

    void ShowPlan(Vector3 place, bool isValid)
    {
        var plan = _previewSettings.InstantiatePreview(_planned);
        plan.Transform.Position = place;
        _previewSettings.SetValid(plan, isValid);
    }
}
