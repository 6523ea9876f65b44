/*
 * Met while the input manager reports the authored input flags as active.
 */
namespace WrackleGame;

public sealed class DialogueConditionInputsType : IDialogueCondition
{
    [Authored] InputFlags _inputsTypes;

    public bool IsMet() => WrackleInputManager.HasActiveInput(_inputsTypes);
}
