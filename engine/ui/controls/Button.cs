namespace Keel;

/// <summary>Clicked by the pointer's main button or by submit: both are one event.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    const float ShownPress = 0.1f;

    public Signal Clicked { get; } = new();

    /// <summary>As if the player had clicked it; nothing while it can't be used.</summary>
    public virtual void Click()
    {
        if (IsUsable) Clicked.Raise();
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left) Click();
    }

    public virtual void OnSubmit(UiEvent e)
    {
        if (!IsUsable) return;
        // Keys have no press to see: show one.
        ShowLook(Look.Pressed, instantly: true);
        Click();
        if (IsActiveAndEnabled) StartRoutine(EndShownPress());
    }

    System.Collections.IEnumerator EndShownPress()
    {
        yield return Wait.RealSeconds(ShownPress);
        ShowLook(Look, instantly: false);
    }
}
