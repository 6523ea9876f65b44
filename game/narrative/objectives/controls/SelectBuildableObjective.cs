/*
 * Completes when the player selects a building of the authored kind, or any building if none is
 * given. A fitting building that is already selected counts as well, so Initialize may finish
 * without waiting for an event.
 */
namespace WrackleGame;

public sealed class SelectBuildableObjective : QuestObjectiveBase
{
    /// <summary>None means any building.</summary>
    [Authored] BuildableProperties? _specificBuildable;

    string BuildingName => _specificBuildable?.Name ?? "Any";

    public override object? Way =>
        _specificBuildable is { } wanted ? Community.PlayerCommunity?.ReturnLastBuilt(wanted) : null;

    /// <summary>
    /// Asking for a certain kind makes no demand on the player until the town has one to select.
    /// </summary>
    public override bool NeedsPlayer => !IsCompleted() && (_specificBuildable is null || Way is not null);

    public override bool IsCompleted() => base.IsCompleted()
        || (Selector.ReturnSelectedObjectComponent<Buildable>(ObjectType.Buildable).OrNull() is { } selected
            && Fits(selected.Properties));

    public override void Initialize()
    {
        if (!InitializeIsCompleted())
            CompleteOn<BuildableEvent>(GameEventType.BuildableSelected, news => Fits(news.BuildableProperties));
    }

    public override string GetNonLocalizedDescription() => $"Select Buildable: {BuildingName}";

    public override string? GetParameterValue(string name) => name == "BUILDING" ? BuildingName : base.GetParameterValue(name);

    bool Fits(BuildableProperties building) => _specificBuildable is null || building == _specificBuildable;
}
