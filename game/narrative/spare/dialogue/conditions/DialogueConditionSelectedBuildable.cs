/*
 * Met while a buildable is selected; if a specific one is authored, its properties must match too.
 */
namespace WrackleGame;

public sealed class DialogueConditionSelectedBuildable : IDialogueCondition
{
    [Authored] BuildableProperties? _specificBuildable;

    public bool IsMet() => Selector.ReturnSelectedObjectComponent<Buildable>(ObjectType.Buildable).OrNull() is { } selected
        && (_specificBuildable is null || selected.Properties == _specificBuildable);
}
