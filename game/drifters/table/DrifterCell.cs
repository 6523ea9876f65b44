namespace WrackleGame;

/// <summary>A cell of a table of drifters. The left button or a tap steps it up, the right or a long touch down.</summary>
public abstract class DrifterCell : UIComponent, IPointerClickHandler, ISubmitHandler
{
    const float LongTouch = 0.5f;

    [Authored] GroupPrefabDisplay _affinityGroup = null!;
    [Authored] SoundEvent? _raiseSound, _lowerSound, _errorSound;

    int? _touchPointer;
    float _touchStarted;

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        if (WrackleInputManager.IsJoystick) return;
        GetInParents<DrifterPanelBase>()?.SelectColumn(Transform.SiblingIndex);
        Describe();
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        Describe();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        (_touchPointer, _touchStarted) = (e.PointerId, Clock.UnscaledNow);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.PointerId < 0)
        {
            if (e.Button != MouseButton.Middle) Step(increase: e.Button == MouseButton.Left);
        }
        else if (e.PointerId == _touchPointer)
        {
            _touchPointer = null;
            Step(increase: Clock.UnscaledNow - _touchStarted < LongTouch);
        }
    }

    public void OnSubmit(UiEvent e) => Step(increase: true);

    public void Step(bool increase)
    {
        if (Interactable) AudioManager.Play(!TryStep(increase) ? _errorSound : increase ? _raiseSound : _lowerSound);
    }

    /// <summary>Without a sound; false when the value can't go that way.</summary>
    public abstract bool TryStep(bool increase);

    /// <summary>Has the info box say what the cell is about.</summary>
    protected abstract void Describe();

    protected void ShowAffinity(int affinity) => _affinityGroup.Display(affinity);
}
