namespace WrackleGame;

// "Submit" goes on in the talk. Stop, speed, view and menu keep their keys and buttons.
public sealed partial class DialoguePanel
{
    /// <summary>Whatever else a gamepad would press with it rests.</summary>
    const PanelContainerFlags TakesSubmit =
        PanelContainerFlags.BlockCursorContext | PanelContainerFlags.BlockDPadInput | PanelContainerFlags.BlockDrifterOverview
        | PanelContainerFlags.BlockNotificationHandler | PanelContainerFlags.ExemptGameSpeed;

    readonly CtlmapAction _continue = new(CtlmapConsts.Action.UISubmit, new("Prompt_Continue"));
    readonly CtlmapAction _choose = new(CtlmapConsts.Action.UISubmit, new("Hint_Choose"));
    CtlmapAction? _hint;

    /// <summary>A click fills the sentence or goes on.</summary>
    public bool CanClickOn => IsShown && !IsChoosing && (IsTyping || CurrentDialogue?.CanProgressDialogue() == true);

    bool IsChoosing => CurrentDialogue?.CurrentNode is DialogueNodePlayerChoices;

    /// <summary>Only a menu and a question lie before a talk.</summary>
    static bool IsCovered => WrackleInputManager.Front > Front.Talk;

    /// <summary>False when the press is for what is selected, as an answer.</summary>
    public bool TryTakeSubmit()
    {
        if (!CanClickOn || IsCovered) return false;
        DialogueClick();
        return true;
    }

    void ShareKeys()
    {
        // A gamepad's stick chooses an answer as it does in a window.
        _container.SetFlags(IsShown && IsChoosing ? TakesSubmit | PanelContainerFlags.BlockCameraInput
            : CanClickOn ? TakesSubmit
            : PanelContainerFlags.None);
        ShowHint(!WrackleInputManager.IsJoystick || IsCovered ? null
            : IsShown && IsChoosing ? _choose
            : CanClickOn ? _continue
            : null);
    }

    void ShowHint(CtlmapAction? hint)
    {
        if (hint == _hint) return;
        if (_hint is not null) UIManager.RemoveActionInfoFromContext(this, _hint);
        if (hint is not null) UIManager.AddCtlmapActionInfoToContext(this, hint);
        _hint = hint;
    }
}
