using System.Collections;

namespace Keel;

/// <summary>Clicked by the pointer's main button or by submit: both are one event.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    const float ShownPress = 0.1f;
    const float RepeatDelay = 0.4f, FirstInterval = 0.15f, ShortestInterval = 0.025f;

    /// <summary>Clicks on while the pointer holds it down, faster and faster.</summary>
    [Authored] bool _repeats;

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
        yield return Wait.RealSeconds(RepeatDelay);
        for (var interval = FirstInterval; IsPressed; interval = MathF.Max(interval * 0.93f, ShortestInterval))
        {
            if (HasPointer)
            {
                IsRepeating = _hasRepeated = true;
                Click();
                IsRepeating = false;
            }
            yield return Wait.RealSeconds(interval);
        }
    }

    IEnumerator EndShownPress()
    {
        yield return Wait.RealSeconds(ShownPress);
        ShowLook(Look, instantly: false);
    }
}
