namespace WrackleGame;

/// <summary>A window of the pause menu or the main menu; the one that opens takes the place of the one before.</summary>
public class PauseMenuWindow : UiElement, ICancelable
{
    static readonly PerScene<PauseMenuWindow?> Shown = new(() => null);

    [Authored] Button _close = null!;

    public static void DisableShown() => Shown.Value.OrNull()?.Disable();

    /// <summary>Whether the open window lies over any part of it.</summary>
    public static bool Covers(RectTransform area) =>
        Shown.Value.OrNull() is { } window && window.RectTransform.ScreenRect.Overlaps(area.ScreenRect);

    public virtual void Enable() => SceneObject.SetActive(true);

    public virtual void Disable() => SceneObject.SetActive(false);

    public Front Front => Front.Menu;

    public virtual bool TryCancel()
    {
        Disable();
        return true;
    }

    protected override void OnCreated() => _close.Clicked.Add(Disable);

    protected override void OnEnabled()
    {
        EventSystem.SpendPress();
        DisableShown();
        Shown.Value = this;
        WrackleInputManager.PushCancelable(this);
    }

    protected override void OnDisabled()
    {
        EventSystem.SpendPress();
        if (Shown.Value == this) Shown.Value = null;
        WrackleInputManager.RemoveCancelable(this);
        // As in other windows, a gamepad begins at the top next time, and not on the cross that it pressed last.
        Get<SelectableGroup>()?.DeselectSelected();
    }
}
