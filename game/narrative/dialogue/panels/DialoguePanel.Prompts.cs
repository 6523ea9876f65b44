/*
 * Every late frame sets the prompt anew, its words telling what the next DialogueClick will do.
 */
namespace WrackleGame;

// The button beside the box that goes on, for fingers.
public sealed partial class DialoguePanel
{
    [Authored] TouchPrompt _advancePrompt = null!;

    public TouchPrompt AdvancePrompt => _advancePrompt;

    public static string TutorialActionText(string simplified, string traditional, string term) => Texts.Language.Code switch
    {
        "zh-CN" => simplified,
        "zh-TW" => traditional,
        _ => Texts.Get(term),
    };

    /// <summary>
    /// A null text hides the prompt, so it goes when touch, box or node does.
    /// </summary>
    void UpdateAdvancePrompt() => _advancePrompt.Show(
        WrackleInputManager.IsTouch && IsShown && CurrentDialogue?.CurrentNode is { } node ? ContinueText(node) : null,
        DialogueClick, 176, IsMapOpen ? 333 : 95);

    /// <summary>
    /// Typing is tested first: a click then only fills the sentence, even on a last node without
    /// branches.
    /// </summary>
    string? ContinueText(IDialogueNode node) =>
        !CanClickOn ? null
        : IsTyping ? TutorialActionText("显示全文", "顯示全文", "Prompt_ShowAll")
        : node.Branches.Count == 0 ? TutorialActionText("关闭对话", "關閉對話", "Prompt_Close")
        : TutorialActionText("继续", "繼續", "Prompt_Continue");
}
