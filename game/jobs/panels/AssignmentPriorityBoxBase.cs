namespace WrackleGame;

/// <summary>
/// A cell of a table that holds a priority. The left button or a tap raises it, the right or a long touch lowers it.
/// </summary>
public abstract class AssignmentPriorityBoxBase : UIComponent, IPointerClickHandler, ISubmitHandler
{
    const float LongTouch = 0.5f;

    [Authored] GroupPrefabDisplay _affinityGroup = null!;
    [Authored] Image _imageToChange = null!;

    /// <summary>From None to Highest.</summary>
    [Authored] Sprite[] _prioritySprites = [];

    [Authored] Ink[] _priorityInks = [];
    [Authored] SoundEvent? _raiseSound, _lowerSound, _errorSound;

    float _touchStarted;

    public AssignmentPriority Priority { get; private set; }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        _touchStarted = Clock.UnscaledNow;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.PointerId >= 0) UpdatePriority(increase: Clock.UnscaledNow - _touchStarted < LongTouch);
        else if (e.Button != MouseButton.Middle) UpdatePriority(increase: e.Button == MouseButton.Left);
    }

    public void OnSubmit(UiEvent e) => UpdatePriority(increase: true);

    public void UpdatePriority(bool increase)
    {
        var isAtEnd = Priority == (increase ? AssignmentPriority.Highest : AssignmentPriority.None);
        AudioManager.Play(isAtEnd ? _errorSound : increase ? _raiseSound : _lowerSound);
        if (isAtEnd) return;
        Priority += increase ? 1 : -1;
        Refresh();
    }

    protected void Initialize(AssignmentPriority priority, int affinity)
    {
        Priority = priority;
        _affinityGroup.Display(affinity);
        Refresh();
    }

    protected virtual void Refresh() =>
        (_imageToChange.Sprite, _imageToChange.Ink) = (_prioritySprites[(int)Priority], _priorityInks[(int)Priority]);
}
