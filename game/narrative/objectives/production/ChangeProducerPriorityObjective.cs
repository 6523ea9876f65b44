/*
 * Completes on the first ProducerPriorityChange event whose recipe priority passes the comparison
 * with _priority. It keeps no count and doesn't look at priorities set before Initialize, so a
 * workshop that already fits has to be changed again.
 */
namespace WrackleGame;

/// <summary>Set any workshop to a priority whose score compares so with the given one.</summary>
public sealed class ChangeProducerPriorityObjective : QuestObjectiveBase
{
    [Authored] int _priority;
    [Authored] ComparisonType _comparisonType;

    public ChangeProducerPriorityObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnBuildableSelected);

    public override void Initialize() => CompleteOn<ProductionRecipeEvent>(GameEventType.ProducerPriorityChange,
        news => news.RecipePriority.Compare(_comparisonType, _priority));

    /// <summary>
    /// Whatever its recipes or priority, a selected building with a Producer fits.
    /// </summary>
    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        SelectedExtension<Producer>(target, dialogueTriggerType).Exists();

    public override string GetNonLocalizedDescription() => $"Change production priority: {_comparisonType} {_priority}";
}
