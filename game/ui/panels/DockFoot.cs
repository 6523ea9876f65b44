namespace WrackleGame;

/// <summary>Lets the dock reach down to the bottom bar while nothing else stands there: a small screen needs the room.</summary>
public sealed class DockFoot : UiElement
{
    const float Gap = 6;

    /// <summary>How far up the dock ends above hints or touch buttons, and above the bottom bar alone.</summary>
    [Authored] float _aboveHints, _aboveBar;

    protected override void OnLateFrame()
    {
        var isFree = CtlmapActionInfoBar.Instance is not { IsEmpty: false } && !WrackleInputManager.IsTouch;
        var foot = isFree ? _aboveBar : _aboveHints;
        if (DialoguePanel.Instance?.AdvancePrompt is { Text: not null } prompt) foot = MathF.Max(foot, prompt.TopEdge + Gap);
        if (RectTransform.OffsetMin.Y != foot) RectTransform.OffsetMin = RectTransform.OffsetMin with { Y = foot };
    }
}
