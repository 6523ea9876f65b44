using System.Collections;

namespace Keel;

/// <summary>Clicked by the pointer's main button or by submit: both are one event.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    const float ShownPress = 0.1f;

    /// <summary>Clicks on while the pointer holds it down, faster and faster.</summary>
    [Authored] bool _repeats;

    readonly HeldPress _held = new();
    Routine? _repeating;
    bool _hasRepeated;

    public Signal Clicked { get; } = new();

    /// <summary>While it clicks because it is still held.</summary>
    public bool IsRepeating { get; private set; }

    /// <summary>As if the player had clicked it; nothing while it can't be used.</summary>
    public virtual void Click()
    {
        if (IsUsable) Clicked.Raise();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!_repeats || e.Button != MouseButton.Left) return;
        _repeating?.Stop();
        _repeating = StartRoutine(Repeat());
    }

    // The click that ends a long press would be one too many.
    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left && !_hasRepeated) Click();
    }

    public virtual void OnSubmit(UiEvent e)
    {
        if (!IsUsable) return;
        // Keys have no press to see: show one.
        ShowLook(Look.Pressed, instantly: true);
        Click();
        if (IsActiveAndEnabled) StartRoutine(EndShownPress());
    }

    IEnumerator Repeat()
    {
        _hasRepeated = false;
        _held.Begin();
        while (IsPressed)
        {
            if (_held.Repeats() && HasPointer)
            {
                IsRepeating = _hasRepeated = true;
                Click();
                IsRepeating = false;
            }
            yield return null;
        }
    }

    IEnumerator EndShownPress()
    {
        yield return Wait.RealSeconds(ShownPress);
        ShowLook(Look, instantly: false);
    }
}
