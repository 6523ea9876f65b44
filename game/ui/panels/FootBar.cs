namespace WrackleGame;

/// <summary>A board at the foot of the screen. It makes way for whoever speaks there, and its keys go on working.</summary>
public sealed class FootBar : UiElement
{
    [Authored] CanvasGroup _group = null!;

    protected override void OnLateFrame()
    {
        _group.CatchesPointer = DialoguePanel.Instance is not { IsShown: true };
        _group.Alpha = _group.CatchesPointer ? 1 : 0;
    }
}
