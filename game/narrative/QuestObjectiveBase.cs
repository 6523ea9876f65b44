namespace WrackleGame;

/// <summary>One thing that a quest asks of the player.</summary>
public abstract class QuestObjectiveBase
{
    public abstract bool IsCompleted();

    public abstract void TriggerDialogue(DialogueTriggerType type);
}

public enum DialogueTriggerType { OnSpawnerOutOfRange = 13 }
