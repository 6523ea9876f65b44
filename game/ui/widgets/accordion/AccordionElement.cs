using System.Collections;

namespace WrackleGame;

/// <summary>A section: its heading is the toggle, and while that is on the section is as high as its content.</summary>
public sealed class AccordionElement : Toggle
{
    const float Unlimited = -1;

    [Authored] float _minHeight = 18;
    /// <summary>Hidden while the section is closed, so that no key leads there.</summary>
    [Authored] SceneObject _content = null!;
    [Authored] LayoutElement _layoutElement = null!;
    [Authored] SelectableGroup? _selectableGroup;
    /// <summary>Points to the right, and down while the section is open.</summary>
    [Authored] Transform? _arrow;

    Accordion? _accordion;
    Routine? _tween;
    bool _isOpen, _opensInstantly;

    [OnlyAlive] public SelectableGroup? SelectableGroup => _selectableGroup.OrNull();

    /// <summary>The heading: its rows lie below it, not within.</summary>
    public override RectTransform NavigationArea => TargetGraphic.Exists() ? TargetGraphic.RectTransform : RectTransform;

    public void ToggleOn(bool instantTransition)
    {
        if (IsOn && !instantTransition) return;
        _opensInstantly = instantTransition;
        if (IsOn) Settle();
        else SetIsOnWithoutNotify(true);
        _opensInstantly = false;
    }

    protected override void OnCreated()
    {
        _accordion = GetInParents<Accordion>();
        // One that is open from the start doesn't move.
        _isOpen = IsOn;
        base.OnCreated();
    }

    // A movement ended when it was hidden.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Settle();
    }

    // The groups around it know their controls by now.
    protected override void OnStarted() => TieIn();

    /// <summary>However it was switched: by a click, by its group or by code.</summary>
    protected override void ShowValue()
    {
        base.ShowValue();
        if (_isOpen == IsOn || !IsActiveAndEnabled) return;
        _isOpen = IsOn;
        var duration = _opensInstantly || !_accordion.Exists() ? 0 : _accordion.TransitionDuration;
        _tween?.Stop();
        if (duration > 0) _tween = StartRoutine(Move(duration));
        else Settle();
        TieIn();
    }

    IEnumerator Move(float duration)
    {
        _layoutElement.PreferredHeight = RectTransform.Height;
        _content.SetActive(true);
        var wanted = IsOn ? ExpandedHeight() : _minHeight;
        var height = new LayoutElementTweener(_layoutElement, LayoutElementTweener.Properties.PreferrredHeight, wanted);
        if (_arrow.Exists())
            yield return Tweener.TweenRoutine(duration, Easing.SineInOut, true, height,
                new TransformLocalEulerAnglesTweener(_arrow, ArrowAngle, Axes.Z));
        else yield return Tweener.TweenRoutine(duration, Easing.SineInOut, true, height);
        Settle();
    }

    void Settle()
    {
        _isOpen = IsOn;
        _content.SetActive(IsOn);
        // From now on it grows with its content.
        _layoutElement.PreferredHeight = IsOn ? Unlimited : _minHeight;
        if (_arrow.Exists()) _arrow.LocalRotation = Angles.FromEuler(new(0, 0, ArrowAngle));
    }

    float ArrowAngle => IsOn ? -90 : 0;

    float ExpandedHeight()
    {
        var height = _layoutElement.PreferredHeight;
        _layoutElement.PreferredHeight = Unlimited;
        var expanded = RectTransform.AskedSize(1).Preferred;
        _layoutElement.PreferredHeight = height;
        return expanded;
    }

    void TieIn()
    {
        if (!_selectableGroup.Exists() || !_accordion.Exists() || _accordion.SelectableGroup is not { } all) return;
        if (!IsOn) all.RemoveChild(_selectableGroup);
        else if (!_selectableGroup.IsChild) all.Addchild(this, _selectableGroup);
    }
}
