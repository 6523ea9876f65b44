namespace WrackleGame;

/// <summary>The player is at no window that another one would cover.</summary>
public sealed class DialogueConditionNothingOpen : IDialogueCondition
{
    public bool IsMet() => !UIManager.HasPanelInUse;
}
