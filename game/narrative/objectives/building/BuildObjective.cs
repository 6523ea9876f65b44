/*
 * Follows one kind of building until enough have been built, placed or picked in the build menu.
 * Initialize names a standing building, starts the count and then subscribes. OnBuildableEvent
 * moves the count, while OnSiteChanged and OnUnlocked merely report progress, because the texts
 * depend on live state of the town and of research. IsBegun sets the sites under way against what
 * the count still lacks, and NeedsPlayer, Way and the text parameters follow from it.
 */
namespace WrackleGame;

public enum BuildAction { Build = 0, Place = 1, SelectInBuildMenu = 2 }

/// <summary>Build so many of a building; or only place one, or pick it in the build menu.</summary>
public sealed class BuildObjective : CountingObjective
{
    [Authored] BuildableProperties _buildable = null!;
    [Authored] BuildAction _requiredBuildAction;
    [Authored] ObjectiveAmountInitialization _amountInitialization = ObjectiveAmountInitialization.StatsManager;

    /// <summary>The quest's variable of that id gets the last one built, also if it stood before.</summary>
    [Authored] bool _setBuildableVariable;
    [Authored] int _buildableVariable;

    /// <summary>
    /// Filled by OnBuildableEvent alone, so a building that stood before is missing here and
    /// selecting it does not count as context for this objective's talk.
    /// </summary>
    readonly List<Buildable> _buildablesBuilt = [];

    public BuildObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnBuildableSelected);

    public BuildableProperties Buildable => _buildable;

    protected override int Goal => _requiredBuildAction == BuildAction.Build ? base.Goal : 1;

    // Older saves may hold a count that missed a building, and nobody builds a second laboratory.
    protected override bool CatchesUp => _requiredBuildAction == BuildAction.Build;

    /// <summary>
    /// As many as are missing stand on the water already, and wait for materials or a builder. What is being upgraded to one
    /// counts, too.
    /// </summary>
    public bool IsBegun => !IsCompleted() && CountBegun() >= Goal - Count;

    /// <summary>
    /// With a goal of 3, a count of 1 and one site under way, 1 &gt;= 2 fails and the player is
    /// still needed. A second site makes it 2 &gt;= 2, and the rest is up to the town.
    /// </summary>
    public override bool NeedsPlayer => !IsCompleted() && !IsBegun;

    /// <summary>Its card, until one is begun.</summary>
    public override object? Way
    {
        get
        {
            // The order matters: first the build menu card while the player has to act, then the
            // latest site under way, then the last one built, and the base's answer when the town
            // has neither.
            if (NeedsPlayer && _buildable is { ShowToggle: true, IsToggleEnabled: true }) return _buildable;
            var town = Community.PlayerCommunity;
            return (town?.Buildables.FindLast(IsToBecomeOne)).OrNull() ?? (town?.ReturnLastBuilt(_buildable)).OrNull()
                ?? base.Way;
        }
    }

    public override IEnumerable<ResearchUnlockable> ReturnWanted() => [_buildable];

    public override void Initialize()
    {
        // Comes before the early return, so that the quest variable is filled even when the
        // objective has nothing left to count.
        NameStanding();
        if (!StartCounting()) return;
        // Needed only while the building is locked, since unlocking changes the STEPS text from
        // research to build and leaves the count alone.
        if (!_buildable.IsUnlocked()) Listen(GameEventType.UnlockableUnlocked, OnUnlocked);
        Listen(_requiredBuildAction switch
        {
            BuildAction.Build => GameEventType.BuildableBuilt,
            BuildAction.Place => GameEventType.BuildablePlaced,
            _ => GameEventType.BuildableSelectedInBuildMenu,
        }, OnBuildableEvent);
        // With the Place action this event reaches two handlers: OnBuildableEvent counts it and
        // OnSiteChanged refreshes the text.
        Listen(GameEventType.BuildablePlaced, OnSiteChanged);
        Listen(GameEventType.BuildPhaseUpdated, OnSiteChanged);
    }

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        dialogueTriggerType == DialogueTriggerType.OnBuildableSelected
        && target is Buildable building && _buildablesBuilt.Contains(building);

    public override string GetNonLocalizedDescription() => Describe(_requiredBuildAction, _buildable);

    public override string? GetParameterValue(string name) => name switch
    {
        "BUILDING" => _buildable.Name,
        "STEPS" => Texts.Get(IsBegun ? "Objective_StepBegun"
            : _buildable.IsUnlocked() ? "Objective_StepBuild" : "Objective_StepResearch"),
        // Whoever has begun it needs the build menu no more.
        "MENU" => IsBegun ? "" : Texts.Get("Objective_InMenu")
            .Replace("%CATEGORY%", _buildable.Category?.Name.Text, StringComparison.Ordinal),
        _ => base.GetParameterValue(name),
    };

    internal static string Describe(BuildAction action, PlaceableProperties placeable) => action switch
    {
        BuildAction.Build => $"Build {placeable.Name}",
        BuildAction.Place => $"Place {placeable.Name}",
        _ => $"Select {placeable.Name} in build menu",
    };

    protected override int GetStartingCount() => _amountInitialization switch
    {
        ObjectiveAmountInitialization.StatsManager => GameManager.GameStatsManager.GetBuildablesBuiltCount(_buildable),
        ObjectiveAmountInitialization.Community =>
            Community.PlayerCommunity?.ReturnBuildableCount(_buildable, _requiredBuildAction == BuildAction.Build) ?? 0,
        _ => 0,
    };

    int CountBegun() => Community.PlayerCommunity?.Buildables.Count(IsToBecomeOne) ?? 0;

    /// <summary>
    /// During the two upgrade phases a site still has its old properties, so its upgrade target is
    /// compared instead. A hut being upgraded to a house thus counts for the house while it shuts
    /// down or gets its materials. A site that is leaving counts for nothing.
    /// </summary>
    bool IsToBecomeOne(Buildable site) => !site.IsLeaving && site.BuildPhase switch
    {
        BuildPhase.HaulTo or BuildPhase.Build => site.Properties == _buildable,
        BuildPhase.UpgradeShutdown or BuildPhase.UpgradeHaulTo => site.Properties.Upgrade == _buildable,
        _ => false,
    };

    void NameStanding()
    {
        if (_setBuildableVariable && Community.PlayerCommunity?.ReturnLastBuilt(_buildable) is { } standing)
            Quest?.SetVariableValue(_buildableVariable, standing);
    }

    // Its line tells whether it is being built.
    void OnSiteChanged(GameEvent? gameEvent)
    {
        if (gameEvent is not BuildableEvent news) return;
        // Events of the predecessor matter too, as an upgrade starting there can change IsBegun.
        if (news.BuildableProperties == _buildable || news.BuildableProperties.Upgrade == _buildable) ReportProgress();
    }

    void OnUnlocked(GameEvent? gameEvent)
    {
        if (_buildable.IsUnlocked()) ReportProgress();
    }

    void OnBuildableEvent(GameEvent? gameEvent)
    {
        if (gameEvent is not BuildableEvent news || news.BuildableProperties != _buildable) return;
        // An event without a building still counts below; there is just nothing to remember or to
        // put in the variable.
        if (news.Buildable.OrNull() is { } building)
        {
            _buildablesBuilt.Add(building);
            // A placed site or a menu pick leaves the variable as NameStanding set it.
            if (_setBuildableVariable && _requiredBuildAction == BuildAction.Build)
                Quest?.SetVariableValue(_buildableVariable, building);
        }
        CountOne();
    }
}
