using System.Collections;

namespace WrackleGame;

/// <summary>Shows the newest notice, and grows to several lines under the pointer or at a gamepad's button.</summary>
public sealed partial class NotificationLog
    : IPointerEnterHandler, IPointerExitHandler, IUIFlagsProvider, ICancelable
{
    const float OpenDuration = 0.25f, CloseDuration = 0.1f;

    [Authored] int _lineHeight = 36;
    [Authored] ScrollView _scrollRect = null!;
    [Authored] LayoutElement _scrollRectLayoutElement = null!;
    [Authored] int _scrollRectMaxLines = 5;
    [Authored] ChildBehaviourCache<NotificationLogLine> _lineCache = null!;
    [Authored] NotificationLogSelectableGroup _selectableGroup = null!;
    /// <summary>What the open log forbids, for players with one of these kinds of input.</summary>
    [Authored] PanelContainerFlags _uiFlags;
    [Authored] InputFlags _uiFlagsInputs = InputFlags.Joystick;

    readonly List<NotificationLogLine> _lines = [];
    readonly Stack<NotificationLogLine> _spareLines = [];
    Scrollbar? _verticalScrollBar;
    Routine? _openCloseCoroutine;
    bool _updateLines, _isOpening, _isTappedOpen;

    /// <summary>The log is unfolded, fully.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>The log is folded to its one line.</summary>
    public bool IsFolded => _scrollRectLayoutElement.PreferredHeight <= _lineHeight;

    public PanelContainerFlags Flags => _uiFlags;

    public bool BlockCancel => false;

    bool IsOpenOrOpening => IsOpen || _isOpening;

    protected override void OnCreated()
    {
        _verticalScrollBar = _scrollRect.VerticalBar;
        ShowScrollBar(false);
        _scrollRectLayoutElement.MinHeight = _scrollRectLayoutElement.PreferredHeight = _lineHeight;
        _selectableGroup.Initialize(_lines);
        _selectableGroup.Enabled = false;
    }

    protected override void OnLateFrame()
    {
        if (_isTappedOpen && (!WrackleInputManager.IsTouch || IsTappedBeside())) Close();
        if (!IsOpenOrOpening) RemoveExpired();
        if (_updateLines) UpdateLines();
    }

    // Hidden with its layer, it hears no pointer leave.
    protected override void OnDisabled()
    {
        LetGo();
        _updateLines = true;
        _scrollRectLayoutElement.PreferredHeight = _lineHeight;
    }

    public void OnPointerEnter(PointerEvent e)
    {
        if (WrackleInputManager.IsTouch) return;
        _scrollRect.GoToTop();
        Open();
    }

    public void OnPointerExit(PointerEvent e)
    {
        if (!_isTappedOpen) Close();
    }

    /// <summary>
    /// Answers a finger, which can't look at the lines before it presses one. While some are hidden, its tap shows them, and
    /// another one beside them puts them away.
    /// </summary>
    public bool TryOpenByTap()
    {
        if (!WrackleInputManager.IsTouch || IsOpenOrOpening || _lines.Count < 2) return false;
        _isTappedOpen = true;
        Open();
        return true;
    }

    bool IsTappedBeside()
    {
        foreach (var happened in Devices.Events)
            if (happened is TouchEvent { Phase: TouchPhase.Began } touch && !RectTransform.ScreenRect.Contains(touch.Position))
                return true;
        return false;
    }

    public void Open()
    {
        if (_notifications.Count == 0) AddNotification(_noNotices, null, Now);
        _selectableGroup.Call();
        Play(OpenRoutine());
    }

    public void Close() => Play(CloseRoutine());

    /// <summary>
    /// Where the log lies. It opens under a resting pointer, too: "cancel" is meant for the window that the player looks at.
    /// </summary>
    public Front Front => WrackleInputManager.HasCrosshair ? Front.Panel : Front.World;

    public bool TryCancel()
    {
        Close();
        return true;
    }

    public float GetLineCountHeight(int lineCount) => Math.Max(lineCount, 1) * _lineHeight;

    void Play(IEnumerator routine)
    {
        _openCloseCoroutine?.Stop();
        if (SceneObject.ActiveInHierarchy) _openCloseCoroutine = StartRoutine(routine);
    }

    void UpdateLines()
    {
        _updateLines = false;
        PutAwayStaleLines();
        // A notice keeps its line: in a large town one comes every few seconds, and all the others needn't be set again.
        foreach (var notice in _notifications.Except(_lines.Select(line => line.Data)).ToArray())
        {
            var line = _spareLines.TryPop(out var spare) ? spare : _lineCache.Get();
            line.Initialize(notice!, this);
            line.Transform.SetAsLastSibling();
            _lines.Insert(0, line);
        }
        SetLinesInteractable(IsOpenOrOpening);
        // In an open log new lines stay at the bottom, so that none moves away from the pointer.
        if (!IsOpenOrOpening) SortLines();
        if (_lines.Count == 0) SceneObject.SetActive(false);
        else if (IsOpenOrOpening) Play(OpenRoutine());
        else _scrollRect.GoToTop();
    }

    void PutAwayStaleLines()
    {
        foreach (var line in _lines.Where(line => !_notifications.Contains(line.Data!)).ToArray())
        {
            line.SceneObject.SetActive(false);
            _spareLines.Push(line);
            _lines.Remove(line);
        }
    }

    /// <summary>Brings the newest line to the top.</summary>
    void SortLines()
    {
        var sorted = _lines.OrderBy(line => _notifications.IndexOf(line.Data!)).ToArray();
        if (sorted.SequenceEqual(_lines)) return;
        _lines.Clear();
        foreach (var line in sorted)
        {
            line.Transform.SetAsFirstSibling();
            _lines.Add(line);
        }
    }

    IEnumerator OpenRoutine()
    {
        // Whoever knows the way with a gamepad presses on while it still grows.
        SetLinesInteractable(true);
        _selectableGroup.Enabled = true;
        _selectableGroup.Initialize(_lines);
        if (!IsOpenOrOpening) WrackleInputManager.PushCancelable(this);
        if (WrackleInputManager.HasActiveInput(_uiFlagsInputs)) UIManager.AddFlagsProvider(this);
        _isOpening = true;
        yield return TweenHeight(GetLineCountHeight(Math.Min(_lines.Count, _scrollRectMaxLines)), OpenDuration, Easing.SineIn);
        ShowScrollBar(_lines.Count > _scrollRectMaxLines);
        (IsOpen, _isOpening) = (true, false);
    }

    IEnumerator CloseRoutine()
    {
        LetGo();
        yield return TweenHeight(_lineHeight, CloseDuration, Easing.SineOut);
        _updateLines = true;
        _scrollRect.GoToTop();
    }

    void LetGo()
    {
        IsOpen = _isOpening = _isTappedOpen = false;
        if (IsEmpty) Clear();
        ShowScrollBar(false);
        _selectableGroup.Enabled = false;
        // Next time it begins at the newest notice, and not at the one that was on top now.
        _selectableGroup.DeselectSelected();
        SetLinesInteractable(false);
        WrackleInputManager.RemoveCancelable(this);
        UIManager.RemoveFlagsProvider(this);
    }

    IEnumerator TweenHeight(float height, float duration, Easing easing) => Tweener.TweenRoutine(duration, easing, true,
        new LayoutElementTweener(_scrollRectLayoutElement, LayoutElementTweener.Properties.PreferrredHeight, height));

    void SetLinesInteractable(bool interactable)
    {
        foreach (var line in _lines) line.Interactable = interactable;
    }

    void ShowScrollBar(bool shown)
    {
        _scrollRect.VerticalBar = shown ? _verticalScrollBar : null;
        _verticalScrollBar.OrNull()?.SceneObject.SetActive(shown);
    }
}
