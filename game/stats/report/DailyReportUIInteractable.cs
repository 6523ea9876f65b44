namespace WrackleGame;

/// <summary>The button of the daily report. It shows a dot when a day has ended since the report was last open.</summary>
public sealed class DailyReportUIInteractable : UIInteractable, DailyReportPanel.Context
{
    [Authored] SceneObject _alert = null!;

    public PanelID PanelID => PanelID.DailyReportPanel;

    /// <summary>The day that the dot stands for, else today.</summary>
    public int DayIndex => TimeManager.DayCount - (_alert.ActiveSelf ? 2 : 1);

    protected override void OnCreated()
    {
        base.OnCreated();
        GameEventDispatcher.AddListener(GameEventType.DayEnded, OnDayEnded);
        GameEventDispatcher.AddListener(GameEventType.PanelOpened, OnPanelOpened);
    }

    public override void Interact()
    {
        base.Interact();
        if (GameManager.UIManager is { } ui && !ui.ClosePanel(PanelID)) ui.DisplayPanel(this);
        EventSystem.SpendPress(hasTurned: true);
    }

    void OnDayEnded(GameEvent? gameEvent) => _alert.SetActive(GameManager.UIManager?.IsPanelOpen(PanelID) == false);

    void OnPanelOpened(GameEvent? gameEvent)
    {
        if (gameEvent is PanelEvent opened && opened.ID == PanelID) _alert.SetActive(false);
    }
}
