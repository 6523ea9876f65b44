namespace WrackleGame;

/// <summary>The button of the daily report. It shows a dot when a day has ended unread.</summary>
public sealed class DailyReportUIInteractable : UIInteractable, DailyReportPanel.Context
{
    [Authored] SceneObject _alert = null!;

    /// <summary>The dot stands for that day.</summary>
    public int? UnreadDay
    {
        get;
        set
        {
            field = value;
            _alert.SetActive(value is not null);
        }
    }

    public PanelID PanelID => PanelID.DailyReportPanel;

    /// <summary>The day that the dot stands for, else today; but in the morning today has hardly anything to tell yet.</summary>
    public int DayIndex => UnreadDay ?? (IsMorning ? Math.Max(0, Today - 1) : Today);

    public static DailyReportUIInteractable? FindIn(UIManager ui) =>
        ui.GetInChildren<DailyReportUIInteractable>(includeInactive: true);

    static bool IsMorning => TimeManager.TryReturnCurrentDay(out var day) && day.IsMorning;

    static int Today => TimeManager.DayCount - 1;

    protected override void OnCreated()
    {
        base.OnCreated();
        GameEventDispatcher.AddListener(GameEventType.DayEnded, OnDayEnded);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameEventDispatcher.RemoveListener(GameEventType.DayEnded, OnDayEnded);
    }

    public override void Interact()
    {
        base.Interact();
        if (GameManager.UIManager is { } ui && !ui.ClosePanel(PanelID)) ui.DisplayPanel(this);
        EventSystem.SpendPress(hasTurned: true);
        UnreadDay = null;
    }

    /// <summary>Whatever opened that day's report, a notice or the arrows.</summary>
    public void OnRead(int day)
    {
        if (day == UnreadDay) UnreadDay = null;
    }

    void OnDayEnded(GameEvent? gameEvent)
    {
        if (GameManager.UIManager is { } ui && !ui.IsPanelOpen(PanelID)) UnreadDay = Today;
    }
}
