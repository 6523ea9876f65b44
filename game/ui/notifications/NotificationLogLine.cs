namespace WrackleGame;

/// <summary>One notice in the log. A click follows it, a right click dismisses it.</summary>
public sealed class NotificationLogLine : Button
{
    [Authored] Image _icon = null!;
    [Authored] Label _label = null!;

    public NotificationData? Data { get; private set; }

    public NotificationLog Log { get; private set; } = null!;

    public void Initialize(NotificationData notification, NotificationLog log)
    {
        (Data, Log) = (notification, log);
        _icon.OverrideSprite = notification.Properties.Icon;
        ShowText();
        SceneObject.SetActive(true);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Texts.LanguageChanged.Value.Add(ShowText);
    }

    void ShowText() => _label.Text = $"{Data}";

    public override void OnPointerClick(PointerEvent e)
    {
        if (e.IsSecondary) Dismiss();
        else if (e.Button == MouseButton.Left && !Log.TryOpenByTap())
        {
            Follow();
            if (WrackleInputManager.IsTouch) Log.Close();
        }
        base.OnPointerClick(e);
    }

    public override void OnSubmit(UiEvent e)
    {
        if (!IsSelected) return;
        Follow();
        base.OnSubmit(e);
        // What it opened gets the selection.
        Log.Close();
    }

    void Follow()
    {
        if (Data is not { } notice) return;
        if (notice.ObjectOfInterest is { IsSeenInTown: true } seen) WorldMapManager.ShowInTown(seen.NotificationLeftClick);
        else notice.ObjectOfInterest?.NotificationLeftClick();
        if (notice.Properties.CloseOnInteraction) Dismiss();
    }

    public void Dismiss()
    {
        if (Data is not null) Log.RemoveNotification(Data);
        Data = null;
    }
}
