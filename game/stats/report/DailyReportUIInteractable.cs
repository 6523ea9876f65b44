namespace WrackleGame;

/// <summary>The button of the daily report. It shows a dot when a day has ended unread.</summary>
public sealed class DailyReportUIInteractable : UIInteractable, DailyReportPanel.Context
{
    [Authored] SceneObject _alert = null!;

    /// <summary>The notice that a report is in comes at nightfall.</summary>
    static readonly GameEventType[] News = [GameEventType.NighttimeStarted, GameEventType.DayEnded];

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

    static bool IsMorning => TimeManager.TryReturnCurrentDay(out var day) && day.IsMorning;

    static int Today => TimeManager.DayCount - 1;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var type in News) GameEventDispatcher.AddListener(type, OnNews);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var type in News) GameEventDispatcher.RemoveListener(type, OnNews);
    }

    public override void Interact()
    {
        base.Interact();
        if (GameManager.UIManager is { } ui && !ui.ClosePanel(PanelID)) ui.DisplayPanel(this);
        UnreadDay = null;
    }

    void OnNews(GameEvent? gameEvent)
    {
        if (GameManager.UIManager is { } ui && !ui.IsPanelOpen(PanelID)) UnreadDay = Today;
    }
}
