namespace WrackleGame;

/// <summary>Fit an upgrade to any building. One that is fitted already counts, for there may be no place for another.</summary>
public sealed class ActivateModuleObjective : QuestObjectiveBase
{
    [Authored] ModuleProperties _module = null!;

    bool _isFitted;

    public ModuleProperties Module => _module;

    /// <summary>None while the player has the choice between several.</summary>
    public override object? Way =>
        Community.PlayerCommunity?.Buildables.FindAll(building => building.Properties.Modules.Contains(_module)) is [var only]
            ? only
            : base.Way;

    public override IEnumerable<ResearchUnlockable> ReturnWanted() => [_module];

    public override void Initialize()
    {
        _isFitted = Community.PlayerCommunity?.Buildables.Exists(building => building.HasActiveModule(_module)) == true;
        if (!InitializeIsCompleted())
            CompleteOn<BuildableEvent>(GameEventType.ModuleActivated, news => news.ModuleProperties == _module);
    }

    public override bool IsCompleted() => base.IsCompleted() || _isFitted;
}
