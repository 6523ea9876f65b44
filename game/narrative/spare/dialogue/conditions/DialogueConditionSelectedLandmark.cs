/*
 * Met while a landmark is selected; an authored provider must recognise its behaviour, and without
 * one any will do.
 */
namespace WrackleGame;

public sealed class DialogueConditionSelectedLandmark : IDialogueCondition
{
    [Authored] ILandmarkBehaviourProvider? _specificLandmark;

    public bool IsMet() => Selector.ReturnSelectedObjectComponent<Landmark>(ObjectType.Landmark).OrNull() is { } selected
        && (_specificLandmark?.ReturnIsLandmarkBehaviour(selected.Behaviour) ?? true);
}
