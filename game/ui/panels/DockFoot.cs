namespace WrackleGame;

/// <summary>Lets the dock reach down to the bottom bar while nothing else stands there: a small screen needs the room.</summary>
public sealed class DockFoot : UiElement
{
    /// <summary>How far up the dock ends above hints or touch buttons, and above the bottom bar alone.</summary>
    [Authored] float _aboveHints, _aboveBar;

    protected override void OnLateFrame()
    {
        var isFree = CtlmapActionInfoBar.Instance is not { IsEmpty: false } && !WrackleInputManager.IsTouch;
        var foot = isFree ? _aboveBar : _aboveHints;
        if (RectTransform.OffsetMin.Y != foot) RectTransform.OffsetMin = RectTransform.OffsetMin with { Y = foot };
    }
}
