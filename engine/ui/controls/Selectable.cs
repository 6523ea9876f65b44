using System.Numerics;

namespace Keel;

/// <summary>
/// A control: it can be selected and used, and shows one of five looks. The game's own controls derive from it and its children;
/// whoever overrides a handler calls the base to keep what it does.
/// </summary>
public class Selectable : UiElement,
    IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler, ISelectHandler,
    IDeselectHandler, IMoveHandler
{
    static readonly PerProcess<List<Selectable>> Shown = new(() => []);

    [Authored] bool _interactable = true;
    [Authored] Graphic? _targetGraphic;
    [Authored] LookTransition _transition;
    [Authored] ColorBlock _colors = new();
    [Authored] LookSprites _sprites = new();
    [Authored] LookTriggerNames _triggers = new();
    [Authored] NavigationMode _navigation = NavigationMode.Automatic;
    [Authored] bool _navigationWraps;
    [Authored] Selectable? _up, _down, _left, _right;
    /// <summary>What it stands for, if that is more than itself, such as a page that has no other control.</summary>
    [Authored] RectTransform? _navigationArea;

    bool _wasClicked;
    Selectable? _column;

    /// <summary>The controls that are active now.</summary>
    public static IReadOnlyList<Selectable> All => Shown.Value;

    /// <summary>Its own switch; a <see cref="CanvasGroup"/> above can lock it too.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value) return;
            _interactable = value;
            if (!value && IsSelected) EventSystem.Current.OrNull()?.Select(null);
            UpdateLook();
        }
    }

    public Graphic? TargetGraphic { get => _targetGraphic; set { _targetGraphic = value; ShowLook(Look, instantly: true); } }

    public LookTransition Transition { get => _transition; set { _transition = value; ShowLook(Look, instantly: true); } }

    public ColorBlock Colors { get => _colors; set { _colors = value; ShowLook(Look, instantly: true); } }

    public LookTriggerNames Triggers => _triggers;

    public Navigation Navigation
    {
        get => new(_navigation, _navigationWraps, _up.OrNull(), _down.OrNull(), _left.OrNull(), _right.OrNull());
        set => (_navigation, _navigationWraps, _up, _down, _left, _right) = value;
    }

    /// <summary>What it shows now.</summary>
    public Look Look { get; private set; }

    public bool IsSelected { get; private set; }

    public bool HasPointer { get; private set; }

    public bool IsPressed { get; private set; }

    public virtual bool IsInteractable() => _interactable && CanvasGroup.AllAbove(Transform, static group => group.Interactable);

    /// <summary>The mouse button that shows it pressed.</summary>
    protected virtual MouseButton PressButton => MouseButton.Left;

    protected bool IsUsable => IsActiveAndEnabled && IsInteractable();

    /// <summary>
    /// The player sees that it is the selection. Keys pressed after a click are meant for the game, and don't light up the button
    /// that was clicked last.
    /// </summary>
    public bool LooksSelected =>
        IsSelected && EventSystem.ShowsSelection && !(_wasClicked && Devices.LastUsed is DeviceKind.Keyboard);

    /// <summary>Makes it the UI's selection.</summary>
    public virtual void Select() => EventSystem.Current.OrNull()?.Select(SceneObject);

    public void UpdateLook()
    {
        UpdateRing();
        var look = FindLook();
        if (look == Look) return;
        Look = look;
        ShowLook(look, instantly: !IsActiveAndEnabled);
    }

    /// <summary>Makes the look visible; derived controls add what else changes.</summary>
    protected virtual void ShowLook(Look look, bool instantly)
    {
        if (!_targetGraphic.Exists() && _transition != LookTransition.Animation) return;
        switch (_transition)
        {
            case LookTransition.Style when _targetGraphic is Image { Style: { } } box:
                box.Look = look;
                break;
            case LookTransition.Style or LookTransition.Tint:
                _targetGraphic!.FadeTint(_colors.For(look), instantly ? 0 : _colors.FadeSeconds);
                break;
            case LookTransition.SpriteSwap when _targetGraphic is Image image:
                image.OverrideSprite = _sprites.For(look);
                break;
            case LookTransition.Animation when Get<ILookTriggers>() is { } animator:
                foreach (var other in Enum.GetValues<Look>()) animator.ResetTrigger(_triggers.For(other));
                animator.SetTrigger(_triggers.For(look));
                break;
        }
    }

    protected virtual Look FindLook()
    {
        if (!IsInteractable()) return Look.Disabled;
        if (IsPressed) return Look.Pressed;
        if (LooksSelected) return Look.Selected;
        return HasPointer ? Look.Highlighted : Look.Normal;
    }

    protected internal override void OnCreated()
    {
        if (!_targetGraphic.Exists()) _targetGraphic = Get<Graphic>();
    }

    protected internal override void OnEnabled()
    {
        Shown.Value.Add(this);
        IsSelected = ReferenceEquals(EventSystem.Current.OrNull()?.Selected, SceneObject);
        UpdateRing();
        Look = FindLook();
        ShowLook(Look, instantly: true);
    }

    protected internal override void OnDisabled()
    {
        Shown.Value.Remove(this);
        HasPointer = IsPressed = false;
        if (IsSelected && !SceneObject.ActiveInHierarchy) EventSystem.Current.OrNull()?.Select(null);
        IsSelected = false;
    }

    public virtual void OnPointerEnter(PointerEvent e)
    {
        HasPointer = true;
        UpdateLook();
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        HasPointer = false;
        UpdateLook();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (e.Button != PressButton) return;
        if (IsInteractable() && _navigation != NavigationMode.None) Select();
        IsPressed = _wasClicked = true;
        UpdateLook();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (e.Button != PressButton) return;
        IsPressed = false;
        UpdateLook();
    }

    public virtual void OnSelect(UiEvent e)
    {
        (IsSelected, _wasClicked) = (true, false);
        UpdateLook();
        if (EventSystem.ShowsSelection && GetInParents<ScrollView>() is { FollowsSelection: true } list)
            list.Follow(NavigationArea);
    }

    public virtual void OnDeselect(UiEvent e)
    {
        IsSelected = false;
        _column = null;
        UpdateLook();
    }

    public virtual void OnMove(MoveEvent e)
    {
        var next = e.Direction switch
        {
            MoveDirection.Up => FindSelectableOnUp(),
            MoveDirection.Down => FindSelectableOnDown(),
            MoveDirection.Left => FindSelectableOnLeft(),
            MoveDirection.Right => FindSelectableOnRight(),
            _ => null,
        };
        if (!next.Exists() || !next.IsActiveAndEnabled) return;
        e.IsUsed = true;
        var column = Column;
        next.Select();
        if (e.Direction is MoveDirection.Up or MoveDirection.Down && next.IsBeside(column)) next._column = column;
    }

    /// <summary>
    /// The way up or down comes back to its column after a line that has nothing there: until then the control that it left.
    /// </summary>
    internal Selectable Column => _column.OrNull() ?? this;

    bool IsBeside(Selectable other)
    {
        var (area, column) = (NavigationArea.ScreenRect, other.NavigationArea.ScreenRect);
        return area.X > column.Max.X || area.Max.X < column.X;
    }

    /// <summary>From where to where the selection goes: the part that looks like the control.</summary>
    public virtual RectTransform NavigationArea => _navigationArea.OrNull() ?? RectTransform;

    public virtual Selectable? FindSelectableOnUp() => Find(_up, NavigationMode.Vertical, Vector2.UnitY);

    public virtual Selectable? FindSelectableOnDown() => Find(_down, NavigationMode.Vertical, -Vector2.UnitY);

    public virtual Selectable? FindSelectableOnLeft() => Find(_left, NavigationMode.Horizontal, -Vector2.UnitX);

    public virtual Selectable? FindSelectableOnRight() => Find(_right, NavigationMode.Horizontal, Vector2.UnitX);

    /// <summary>Where keys and pads begin while nothing is selected.</summary>
    public static Selectable? FirstShown() => NavigationSearch.First(Shown.Value);

    void UpdateRing()
    {
        if (_transition == LookTransition.Style && _targetGraphic is Image image) image.HasRing = LooksSelected;
    }

    Selectable? Find(Selectable? link, NavigationMode axis, Vector2 direction)
    {
        if (_navigation == NavigationMode.Explicit) return link.OrNull();
        return (_navigation & axis) != 0 ? NavigationSearch.Next(this, direction, _navigationWraps, Shown.Value) : null;
    }
}
