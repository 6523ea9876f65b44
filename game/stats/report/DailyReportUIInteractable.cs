namespace WrackleGame;

/// <summary>The button of the daily report. It shows a dot when a day has ended unread.</summary>
public sealed class DailyReportUIInteractable : UIInteractable, DailyReportPanel.Context
{
    [Authored] SceneObject _alert = null!;

    public PanelID PanelID => PanelID.DailyReportPanel;

    public int DayIndex => TimeManager.DayCount - 1;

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
        _alert.SetActive(false);
    }

    void OnDayEnded(GameEvent? gameEvent)
    {
        if (GameManager.UIManager is { } ui && !ui.IsPanelOpen(PanelID)) _alert.SetActive(true);
    }
}
