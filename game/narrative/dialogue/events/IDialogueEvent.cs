namespace WrackleGame;

/// <summary>Something that happens in the game when a talk reaches a line or gets an answer.</summary>
public interface IDialogueEvent
{
    bool ShouldTriggerOnDialogueRepeat => true;

    /// <param name="dialogue">None when a trigger's dialogue ended without having begun.</param>
    void TriggerEvent(Dialogue? dialogue);
}
