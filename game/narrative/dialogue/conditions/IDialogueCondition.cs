namespace WrackleGame;

/// <summary>Decides whether a line of a talk is played.</summary>
public interface IDialogueCondition
{
    bool IsMet();
}
