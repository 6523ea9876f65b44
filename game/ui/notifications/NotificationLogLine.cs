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
        if (notice.ObjectOfInterest is not { IsSeenInTown: true } seen) notice.ObjectOfInterest?.NotificationLeftClick();
        // It can still be followed later.
        else if (!WorldMapManager.ShowInTown(seen.NotificationLeftClick)) return;
        if (!notice.Properties.CloseOnInteraction) return;
        Dismiss();
        // The next notice comes to lie there.
        EventSystem.SpendPress();
    }

    public void Dismiss()
    {
        if (Data is not null) Log.RemoveNotification(Data);
        Data = null;
    }
}
