namespace WrackleGame;

/// <summary>The rest of the talk, and of the game, is seen in front of a <see cref="Landfall"/>.</summary>
public sealed class DialogueEventShowLandfall : IDialogueEvent
{
    [Authored] Landfall _landfall = null!;

    public void TriggerEvent(Dialogue? dialogue) => _landfall.Instantiate();
}
