namespace WrackleGame;

/// <summary>Holds a value that goes up and down in steps.</summary>
public interface IStepped : IAlive
{
    bool CanStep(bool increase);
    void Step(bool increase);
}

/// <summary>A cell of a table of drifters. The left button or a tap steps it up, the right or a long touch down.</summary>
public abstract class DrifterCell : UIComponent, IPointerClickHandler, ISubmitHandler, ISubmitInfo, IStepped
{
    [Authored] TermRef _raiseHint;
    [Authored] GroupPrefabDisplay _affinityGroup = null!;
    [Authored] SoundEvent? _raiseSound, _lowerSound, _errorSound;

    public TermRef SubmitHint => CanStep(increase: true) ? _raiseHint : default;

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        // A page that opens under a resting mouse keeps the column at which it was opened.
        var isResting = e.PointerId < 0 && e.Delta.LengthSquared() == 0;
        if (WrackleInputManager.IsJoystick || isResting) return;
        GetInParents<DrifterPanelBase>()?.SelectColumn(Transform.SiblingIndex);
        Describe();
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        Describe();
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button != MouseButton.Middle) Step(increase: !e.IsSecondary);
    }

    public void OnSubmit(UiEvent e) => Step(increase: true);

    public void Step(bool increase)
    {
        if (Interactable) AudioManager.Play(!TryStep(increase) ? _errorSound : increase ? _raiseSound : _lowerSound);
    }

    public abstract bool CanStep(bool increase);

    /// <summary>Without a sound; false when the value can't go that way.</summary>
    public abstract bool TryStep(bool increase);

    /// <summary>Has the info box say what the cell is about.</summary>
    protected abstract void Describe();

    protected void ShowAffinity(int affinity) => _affinityGroup.Display(affinity);
}
