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
    [Authored] int _producerProjectDefaultPriority = 2;
    [Authored] int _assingmentPriortyWeight = 1000000;
    [Authored] int _projectPriorityWeight = 100;
    [Authored] int _projectPrimaryAssignmentWeight = 20;
    [Authored] int _projectSecondaryAssignmentWeight = 10;
    [Authored] ProjectMalfunction[] _malfunctions = [];
    /// <summary>In place of the alert for a missing boat, while one lies at home with a load.</summary>
    [Authored] public PlaceableAlertProperties BoatUnloadingAlert = null!;
    /// <summary>Likewise if no store or tank takes the load.</summary>
    [Authored] public PlaceableAlertProperties BoatStuckLoadAlert = null!;
    /// <summary>Likewise while the town has closed one in.</summary>
    [Authored] public PlaceableAlertProperties BoatClosedInAlert = null!;
    /// <summary>Likewise while the architect has put the jetty of one aside.</summary>
    [Authored] public PlaceableAlertProperties JettyStoredAlert = null!;
    /// <summary>Likewise while one still lies at its berth, but is kept for other work.</summary>
    [Authored] public PlaceableAlertProperties BoatPromisedAlert = null!;

    /// <summary>While nothing holds work up but that everybody has something else to do, and a higher duty would help.</summary>
    [Authored] public PlaceableAlertProperties AwaitingWorkerAlert = null!;
    /// <summary>Likewise if it wouldn't.</summary>
    [Authored] public PlaceableAlertProperties WorkersBusyAlert = null!;
    /// <summary>Likewise if other work of the same duty is done first.</summary>
    [Authored] public PlaceableAlertProperties WorkersElsewhereAlert = null!;

    /// <summary>Queued in the player's community when a game starts.</summary>
    [Authored] public List<ProjectProperties> GlobalProjects = [];

    [Authored] public ProjectProperties? GoToTownProperties, ClearInventoryProperties, MoveToFreeNodeProperties, StrollProperties;
    [Authored] public ProjectProperties? HaulToBuildableProperties, BuildBuildableProperties, DeconstructBuildableProperties;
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
    public PlaceableAlertProperties NobodysDutyAlert => ReturnAlert(ProjectBlocker.NobodysDuty);
    public PlaceableAlertProperties NoRoomAlert => ReturnAlert(ProjectBlocker.StorageSpace);

    public AssignmentSetting? ReturnAssignmentSetting(AssignmentType type) =>
        AssignmentSettings.Find(setting => setting.Type == type);

    PlaceableAlertProperties ReturnAlert(ProjectBlocker blocker) =>
        Array.Find(_malfunctions, one => one.Blocker == blocker).AlertProperties;

    public static bool TryGetAssignmentSettings([NotNullWhen(true)] out AssignmentSetting? setting, AssignmentType type) =>
        (setting = GameSettings.Instance?.ProjectSettings.ReturnAssignmentSetting(type)) is not null;
}
