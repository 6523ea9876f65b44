/*
 * Completes when the given research is done, or research of any kind if none is given. IsCompleted
 * asks the community's research or the tech tree afresh each time, so no progress is stored here.
 * Initialize listens for ResearchFinished only while the objective is open.
 */
namespace WrackleGame;

public sealed class ResearchObjective : QuestObjectiveBase
{
    /// <summary>None asks for research of any kind.</summary>
    [Authored] ResearchUnlockable? _buildingToUnlock;

    /// <summary>Of any kind, too, what was finished before counts.</summary>
    [Authored] bool _includePreviousResearch;

    public ResearchObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnBuildableSelected);

    string ResearchName => _buildingToUnlock?.GetName() ?? "Any";

    /// <summary>
    /// With no research given and earlier work left out, only the base's state counts, so
    /// completion has to come through OnResearchFinished.
    /// </summary>
    public override bool IsCompleted() => base.IsCompleted() || (_buildingToUnlock is null
        ? _includePreviousResearch && GameSettings.Instance!.TechTree.Nodes.Any(node => node.IsUnlocked())
        : Community.PlayerCommunity?.Research.IsResearched(_buildingToUnlock) == true);

    /// <summary>
    /// Needs the player only while a station stands and nothing is being researched; without a
    /// community the pattern fails and the answer is false.
    /// </summary>
    public override bool NeedsPlayer => !IsCompleted()
        && Community.PlayerCommunity?.Research is { CurrentResearch: null } research && research.HasBuiltResearchStation();

    public override IEnumerable<ResearchUnlockable> ReturnWanted() => _buildingToUnlock is null ? [] : [_buildingToUnlock];

    public override void Initialize()
    {
        if (!InitializeIsCompleted()) Listen(GameEventType.ResearchFinished, OnResearchFinished);
    }

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        SelectedExtension<ResearchStation>(target, dialogueTriggerType).Exists();

    public override string GetNonLocalizedDescription() => $"Research: {ResearchName}";

    public override string? GetParameterValue(string name) =>
        name == "RESEARCHABLE" ? ResearchName : base.GetParameterValue(name);

    void OnResearchFinished(GameEvent? gameEvent)
    {
        // The event itself isn't examined: for a given research, IsCompleted is asked again, so
        // finishing a different one changes nothing. This relies on the community's research being
        // up to date when the event is sent.
        if (_buildingToUnlock is null || IsCompleted()) SetCompleted(true, true);
    }
}
