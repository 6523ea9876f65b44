namespace WrackleGame;

/// <summary>A list that opens shows its start, wherever it was left.</summary>
public sealed class ScrollRectHelper : UiElement
{
    [Authored] bool _snapToValueOnEnable = true;
    /// <summary>1 is the top.</summary>
    [Authored] float _snapValue = 1;

    ScrollView? _scrollRect;
    bool _snapInUpdate;

    protected override void OnCreated() => _scrollRect = GetInChildren<ScrollView>(includeInactive: true);

    protected override void OnEnabled() => _snapInUpdate = _snapToValueOnEnable;

    protected override void OnLateFrame()
    {
        if (!_snapInUpdate || !_scrollRect.Exists()) return;
        _snapInUpdate = false;
        _scrollRect.NormalizedPosition = _scrollRect.NormalizedPosition with { Y = _snapValue };
    }
}
