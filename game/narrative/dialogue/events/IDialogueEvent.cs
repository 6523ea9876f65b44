namespace WrackleGame;

/// <summary>Something that happens in the game when a talk reaches a line or gets an answer.</summary>
public interface IDialogueEvent
{
    bool ShouldTriggerOnDialogueRepeat => true;

    /// <summary>What it shows is in no save: a talk with such an event begins anew after a load.</summary>
    bool IsScenery => false;

    /// <param name="dialogue">None when a trigger's dialogue ended without having begun.</param>
    void TriggerEvent(Dialogue? dialogue);
}
