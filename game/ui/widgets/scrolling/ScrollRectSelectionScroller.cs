namespace WrackleGame;

/// <summary>Glides to what keys or a gamepad select in a list. What is seen already stays where it is.</summary>
public sealed class ScrollRectSelectionScroller : UiElement
{
    /// <summary>Says itself what is to be seen, in place of the UI's selection.</summary>
    public interface IProvider : IAlive
    {
        SceneObject? SelectedSceneObject { get; }

        /// <summary>The next one is shown at once.</summary>
        bool Reset => false;
    }

    [Authored] ScrollView? _scrollRect;
    [Authored] IProvider? _provider;
    [Authored] bool _center;
    /// <summary>Room that stays free around it.</summary>
    [Authored] float _padding = 8;
    [Authored] Easing _easing = Easing.SineOut;
    [Authored] float _easingDuration = 0.2f;
    [Authored] InputFlags _supportedInputTypes = InputFlags.All;

    SceneObject? _shown;
    Routine? _easingRoutine;

    /// <summary>At once.</summary>
    public void SnapTo(SceneObject target) => Show(target, instantly: true);

    protected override void OnCreated()
    {
        if (!_scrollRect.Exists()) _scrollRect = Get<ScrollView>();
    }

    protected override void OnDisabled() => _shown = null;

    protected override void OnLateFrame()
    {
        if (!WrackleInputManager.HasActiveInput(_supportedInputTypes)) return;
        if (_provider.Exists()) Show(_provider.SelectedSceneObject, _provider.Reset);
        else if (EventSystem.ShowsSelection) Show(EventSystem.Current.OrNull()?.Selected, instantly: false);
    }

    void Show(SceneObject? target, bool instantly)
    {
        if (!target.Exists() || !_scrollRect.Exists() || !_scrollRect.Content.Exists()) return;
        var content = _scrollRect.Content;
        if (target == _shown || !target.Transform.IsChildOf(content) || target.Transform is not RectTransform element) return;
        // The first one doesn't come gliding from where nobody looked.
        instantly |= !_shown.Exists() || _easing == Easing.None;
        _shown = target;
        _easingRoutine?.Stop();
        var from = content.AnchoredPosition;
        if (_center) _scrollRect.Center(element);
        else _scrollRect.Reveal(element, _padding);
        if (instantly) return;
        var to = content.AnchoredPosition;
        content.AnchoredPosition = from;
        _easingRoutine = StartRoutine(
            Tweener.TweenRoutine(_easingDuration, _easing, true, new RectTransformAnchoredPositionTweener(content, to)));
    }
}
