/*
 * Holds the tuning data that the job code reads through one shared instance, which hangs on the
 * game settings. Assignment takes the three duty weights from here when its priority is set and
 * keeps the products, so its scores follow a changed weight only after the next SetPriority.
 * Panels and duties look up the settings of a duty by its type, and other code compares a
 * project's properties with the ones named here to recognise special kinds of work.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The alert that a project shows while one of these blockers holds it up.</summary>
public readonly record struct ProjectMalfunction(
    [field: Authored] ProjectBlocker Blocker, [field: Authored] PlaceableAlertProperties AlertProperties);

/// <summary>What all jobs share: the duties, the weights of their scores, and the kinds of work that the rules start.</summary>
public sealed class ProjectSettings : Asset
{
    /// <summary>One of the priorities that the player can give a producer.</summary>
    public readonly record struct Priority([field: Authored] TermRef Label, [field: Authored] int Score);

    /// <summary>In the order of the duty panel, which also settles ties between duties.</summary>
    [Authored] public List<AssignmentSetting> AssignmentSettings = [];
    [Authored] DrifterAttributes? _drifterAttributes;
    [Authored] Priority[] _producerProjectPriorities = [];
    /// <summary>
    /// An index into _producerProjectPriorities, not a score: 2 picks the third entry, so the array
    /// needs at least three entries for this default.
    /// </summary>
    [Authored] int _producerProjectDefaultPriority = 2;
    /// <summary>
    /// Has to outweigh whatever the smaller weights add up to, or a duty of lower priority could
    /// win. With the defaults, priority 2 gives 2000000, and a duty with order weight 5 adds 5 * 20
    /// = 100 as primary or 5 * 10 = 50 as secondary, far below the 3000000 of priority 3.
    /// </summary>
    [Authored] int _assingmentPriortyWeight = 1000000;
    [Authored] int _projectPriorityWeight = 100;
    [Authored] int _projectPrimaryAssignmentWeight = 20;
    [Authored] int _projectSecondaryAssignmentWeight = 10;
    [Authored] ProjectMalfunction[] _malfunctions = [];
    /// <summary>Queued in the player's community when a game starts.</summary>
    [Authored] public List<ProjectProperties> GlobalProjects = [];

    [Authored] public ProjectProperties? GoToTownProperties, ClearInventoryProperties, MoveToFreeNodeProperties, StrollProperties;
    [Authored] public ProjectProperties? HaulToBuildableProperties, BuildBuildableProperties, DeconstructBuildableProperties;
    /// <summary>
    /// ReturnIsGlobalHaulingProject compares with GlobalHaulingProperties by reference, so a copy
    /// with equal values would not count as global hauling.
    /// </summary>
    [Authored] public ProjectProperties? GlobalHaulingProperties, ImportProperties;
    [Authored] public ProjectProperties? GetAndDrinkProperties, GetAndEatProperties;
    [Authored] public ProjectProperties? RejuvenateProperties, SleepOnGround, VisitClinic;
    [Authored] public ProjectProperties? ResearchProject, ManualEnergyProducingProject;
    [Authored] public ProjectProperties? ReclaimBoatProperties, MooringProperties;
    [Authored] public ProjectProperties? SalvageMarkerBoatProperties, SalvageMarkerSwimmingProperties, SalvageFishingProperties;
    [Authored] public ProjectProperties? SalvagePOIProperties, SalvagePOISwimProperties;
    [Authored] public ProjectProperties? RescueLandmark, RescueLandmarkSwiming;
    [Authored] public ProjectProperties? RescueAnimalLandmark, RescueAnimalLandmarkSwimming;
    [Authored] public ProjectProperties? ScoutLandmark, InvestigatePOIProperties, RevealMapProperties;
    [Authored] public ProjectProperties? GoToTownFromLandmark, GoToTownFromLandmarkSwimming;

    public static ProjectSettings Instance => GameSettings.Instance!.ProjectSettings;

    public DrifterAttributes? DrifterAttributes => _drifterAttributes;
    public IReadOnlyList<Priority> ProducerProjectPriorities => _producerProjectPriorities;
    public Priority ProducerProjectDefaultPriority => _producerProjectPriorities[_producerProjectDefaultPriority];
    public int AssingmentPriortyWeight => _assingmentPriortyWeight;
    public int ProjectPriorityWeight => _projectPriorityWeight;
    public int ProjectPrimaryAssignmentWeight => _projectPrimaryAssignmentWeight;
    public int ProjectSecondaryAssignmentWeight => _projectSecondaryAssignmentWeight;
    public ReadOnlySpan<ProjectMalfunction> Malfunctions => _malfunctions;

    /// <summary>
    /// Matches the whole value, not single flags, so a combination such as Hauling | Cooking finds
    /// nothing unless a setting has exactly that type. Null when there is no match.
    /// </summary>
    public AssignmentSetting? ReturnAssignmentSetting(AssignmentType type) =>
        AssignmentSettings.Find(setting => setting.Type == type);

    /// <summary>
    /// Unlike Instance, this copes with game settings that are not there yet: the result is then
    /// false and the setting null.
    /// </summary>
    public static bool TryGetAssignmentSettings([NotNullWhen(true)] out AssignmentSetting? setting, AssignmentType type) =>
        (setting = GameSettings.Instance?.ProjectSettings.ReturnAssignmentSetting(type)) is not null;
}
