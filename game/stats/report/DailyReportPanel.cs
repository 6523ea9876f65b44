/*
 * Shows the report of one day and keeps the fields in step with it. Open chooses the day and
 * OpenReport fills the panel; SetCurrentReport pairs each signal of the report with a refresh
 * action, subscribes the actions and runs each once. Detach ends the subscriptions before another
 * report is taken up and when the panel is disabled, so only the report on show writes to the
 * fields. After a break OnEnabled opens the last day again.
 */
namespace WrackleGame;

/// <summary>The report of one day, with buttons that leaf through the run. Today's figures change as one watches.</summary>
public sealed class DailyReportPanel : Panel
{
    /// <summary>Opens the panel on a certain day.</summary>
    public interface Context : IPanelContext
    {
        int DayIndex { get; }
    }

    [Authored] Button _previousButton = null!, _nextButton = null!, _closeButton = null!;
    [Authored] Label _dayText = null!;
    [Authored] TermRef _daysString;
    [Authored] DailyReportDataUI _foodReportData = null!, _waterReportData = null!, _energyReportData = null!;
    [Authored] DailyReportResourcesSlots _gatheredResourcePanel = null!, _craftingResourcePanel = null!;
    [Authored] DailyReportResourcesSlots _farmedResourcePanel = null!;
    [Authored] Label _travelledDistanceText = null!, _experienceText = null!, _researchPointsText = null!;
    [Authored] TermRef _travelledDistanceString, _experienceString, _researchPointsString;

    /// <summary>What the report that is shown tells, and which part of the panel follows it.</summary>
    (Signal Changed, Action Refresh)[] _views = [];
    /// <summary>
    /// Counts from 0 and is -1 until a report has been opened. It outlasts closing, so that the
    /// panel can come back to the same day.
    /// </summary>
    int _currentDayIndex = -1;

    /// <summary>
    /// Without a time manager the list is empty, and Open then fails for want of a valid day.
    /// </summary>
    static IReadOnlyList<Day> Days => GameManager.TimeManager?.Days ?? [];

    public override void Initialize()
    {
        _previousButton.Clicked.Add(PreviousReport);
        _nextButton.Clicked.Add(NextReport);
        _closeButton.Clicked.Add(ClickClose);
    }

    protected override void OnEnabled()
    {
        // Not DayEnded: the new day isn't in the list by then.
        GameEventDispatcher.AddListener(GameEventType.DayStarted, OnNewDay);
        // It comes back with its layer, as after a talk, and has missed what happened meanwhile.
        if (_currentDayIndex >= 0 && _views.Length == 0) OpenReport(_currentDayIndex);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.DayStarted, OnNewDay);
        Detach();
    }

    public override bool Open(PanelID id, IPanelContext? context)
    {
        // The context's day goes first, then the day last shown, then the latest. With 5 days and
        // nothing shown yet that is index 4; with no days it is -1, which the next check turns
        // down.
        var day = (context as Context)?.DayIndex ?? (_currentDayIndex < 0 ? Days.Count - 1 : _currentDayIndex);
        // The index is checked before the base opens anything, so a day that doesn't exist leaves
        // the panel as it was.
        if (!Days.IsValidIndex(day) || !base.Open(id, context)) return false;
        OpenReport(day);
        return true;
    }

    public void OpenReport(int index)
    {
        // If this enables the panel, OnEnabled may first open the former day again; the steps
        // below then put the requested one in its place.
        SceneObject.SetActive(true);
        _currentDayIndex = index;
        // The index counts from 0 and the text from 1: index 4 reads as day 5.
        _dayText.Text = _daysString.Text.Replace("%DAY%", $"{index + 1}", StringComparison.Ordinal);
        UpdateButtons();
        SetCurrentReport(Days[index].Report);
        // The layout is rebuilt last, when the texts and slots have their new contents.
        RectTransform.RebuildLayout();
    }

    public void PreviousReport()
    {
        if (_currentDayIndex > 0) OpenReport(_currentDayIndex - 1);
    }

    public void NextReport()
    {
        if (_currentDayIndex < Days.Count - 1) OpenReport(_currentDayIndex + 1);
    }

    /// <summary>
    /// The day on show stays. If it was the latest, the next button now becomes usable.
    /// </summary>
    void OnNewDay(GameEvent? gameEvent) => UpdateButtons();

    void UpdateButtons()
    {
        _previousButton.Interactable = _currentDayIndex > 0;
        _nextButton.Interactable = _currentDayIndex < Days.Count - 1;
    }

    void SetCurrentReport(DailyReport report)
    {
        // The former report has to let go first, or its changes would go on writing to the same
        // fields.
        Detach();
        _views =
        [
            (report.OnCraftedResourceUpdate, () => _craftingResourcePanel.UpdateItems(report.CraftedResources)),
            (report.OnGatheredResourceUpdate, () => _gatheredResourcePanel.UpdateItems(report.GatheredResources)),
            (report.OnFarmedResourcesUpdate, () => _farmedResourcePanel.UpdateItems(report.FarmedResources)),
            (report.FoodData.ValueUpdatedEvent, () => _foodReportData.UpdateReport(report.FoodData)),
            (report.WaterData.ValueUpdatedEvent, () => _waterReportData.UpdateReport(report.WaterData)),
            (report.EnergyData.ValueUpdatedEvent, () => _energyReportData.UpdateReport(report.EnergyData)),
            (report.OnDistanceTravelledUpdate, () => UpdateDistanceTravelled(report.TravelledDistance)),
            (report.OnCommunityExperienceUpdate, () => UpdateCommunityExperience(report.ExperienceGained)),
            (report.OnResearchPointUpdate, () => UpdateResearchPoints(report.ResearchPointsGained)),
        ];
        foreach (var (changed, refresh) in _views)
        {
            changed.Add(refresh);
            // A signal tells only of later changes, so each part is filled once by hand.
            refresh();
        }
    }

    void Detach()
    {
        // Removal needs the very delegate that was added, which is why _views keeps it; a new
        // lambda with the same body wouldn't match.
        foreach (var (changed, refresh) in _views) changed.Remove(refresh);
        // The empty array also tells OnEnabled that nothing is attached, and makes a second Detach
        // harmless.
        _views = [];
    }

    /// <summary>
    /// F0 rounds to whole metres, written in the number format of the chosen language.
    /// </summary>
    void UpdateDistanceTravelled(float metres) => _travelledDistanceText.Text =
        _travelledDistanceString.Text.Replace("%DISTANCE%", metres.ToString("F0", Texts.Language.Culture),
            StringComparison.Ordinal);

    void UpdateCommunityExperience(float experience) =>
        _experienceText.Text = $"{Numbers.RoundToInt(experience)} {_experienceString.Text}";

    void UpdateResearchPoints(int points) => _researchPointsText.Text = $"{points} {_researchPointsString.Text}";
}
