namespace WrackleGame;

/// <summary>Fit an upgrade to any building.</summary>
public sealed class ActivateModuleObjective : QuestObjectiveBase
{
    [Authored] ModuleProperties _module = null!;

    public ModuleProperties Module => _module;

    public override void Initialize() =>
        CompleteOn<BuildableEvent>(GameEventType.ModuleActivated, news => news.ModuleProperties == _module);
}
