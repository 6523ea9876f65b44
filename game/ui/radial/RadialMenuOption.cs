namespace WrackleGame;

/// <summary>A place in the ring: it holds an action, or is empty.</summary>
public sealed class RadialMenuOption : UiElement
{
    const float SelectedScale = 1.18f, EmptyScale = 0.4f, GrowSeconds = 0.12f;

    [Authored] Image _background = null!;
    [Authored] Image _icon = null!;
    /// <summary>In degrees, both ends included.</summary>
    [Authored] RangedFloat _range = new(0, 360);

    public RangedFloat Range => _range;

    /// <summary>None while it can't be picked.</summary>
    public ActionBase? Action { get; private set; }

    public void Show(ActionBase? action)
    {
        Action = action is { IsEnabled: true } ? action : null;
        _icon.Sprite = Action?.GetIcon();
        _icon.SceneObject.SetActive(Action is not null);
        RectTransform.LocalScale = new(Action is null ? EmptyScale : 1);
        ShowLook(isSelected: false);
    }

    public void Select()
    {
        ShowLook(isSelected: true);
        Grow(SelectedScale);
    }

    public void Deselect()
    {
        ShowLook(isSelected: false);
        Grow(1);
    }

    void ShowLook(bool isSelected)
    {
        _background.Look = Action is not { IsInteractable: true } ? Look.Disabled : isSelected ? Look.Selected : Look.Normal;
        _background.HasRing = isSelected;
    }

    void Grow(float scale)
    {
        if (IsActiveAndEnabled)
            StartRoutine(
                Tweener.TweenRoutine(GrowSeconds, Easing.SineOut, true, new TransformScaleTweener(Transform, scale, is2D: true)));
    }
}
