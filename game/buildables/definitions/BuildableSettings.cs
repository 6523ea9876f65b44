namespace WrackleGame;

/// <summary>What all buildings share, and the lists of everything that can be built.</summary>
public sealed class BuildableSettings : Asset, IComparer<Buildable>
{
    /// <summary>A building weighs what its definition says, or what its items do.</summary>
    public enum WeightModes { Properties = 0, Items = 1 }

    /// <summary>All that can be built, in the order of the build menu.</summary>
    [Authored] BuildableProperties[] _buildables = [];
    [Authored] public DecorationProperties[] Decorations = [];
    [Authored] public PlaceableUtilityProperties[] Utilties = [];
    [Authored] public BuildableCategory[] Categories = [];
    /// <summary>The building that would help against a fault. Until it is known, the fault's text names its research.</summary>
    [Authored] Dictionary<PlacementFault, BuildableProperties> _remedies = [];
    /// <summary>What floats at each knot of the lines around a building site; the definition gives it its look.</summary>
    [Authored] public SceneObject? BuildBuoy;
    [Authored] Decoration? _decorationPrefab;
    [Authored] Decoration? _cropDecorationPrefab;
    [Authored] BuildableProperties? _energyPoleBuildableProperties;
    [Authored] DecorationProperties? _energyPoleDecorationProperties;
    [Authored] Decoration? _energyPoleDecorationPrefab;
    [Authored] public VisualBoundary? BoundaryPrefab;
    [Authored, Limit(1)] public int GridSize = 1;
    [Authored] public int GridWidthDisplayPadding = 3;
    [Authored] public int GridHeightDisplayPadding = 3;
    [Authored] public HierarchicalNodeMarker HierarchicalNodeMarkerPrefab = null!;
    [Authored] public int MaximumQueuedRecipes = 7;
    [Authored] public float FuelRefillThreshold = 0.5f;
    [Authored] public float ItemBlockedMalFunctionDelay;
    [Authored] public WeightModes WeightMode;
    [Authored] TermRef _weightTotalString;
    [Authored] public TermRef HaulFromTooltip;
    [Authored] public TermRef UpgradeHaulToTooltip;
    [Authored] public TermRef DeconstructionTooltip;
    [Authored] public TermRef CancelDeconstructionTooltip;
    [Authored] public float CableLinkRange = 20;
    [Authored] public float CableRadius = 0.075f;
    [Authored] public float CableSegmentLength = 1;
    [Authored] public int CableSideAmount = 6;
    [Authored] public PlaceableAlertProperties StatusResourcesComingProperties = null!;
    [Authored] public PlaceableAlertProperties StatusWaitingForResourcesProperties = null!;
    [Authored] public PlaceableAlertProperties StatusBuildingProperties = null!;
    [Authored] public PlaceableAlertProperties StatusWaitingForConstructorProperties = null!;
    [Authored] public PlaceableAlertProperties StatusWaitingForDeconstructorProperties = null!;
    [Authored] public PlaceableAlertProperties StatusStoppingConstructionProperties = null!;
    [Authored] public PlaceableAlertProperties StatusDeconstructingProperties = null!;
    [Authored] public PlaceableAlertProperties StatusUpgradingProperties = null!;
    [Authored] public PlaceableAlertProperties StatusProducerHaulingItemstoStorageProperties = null!;
    [Authored] public PlaceableAlertProperties StatusSalvagingHaulingItemstoStorageProperties = null!;
    [Authored] public PlaceableAlertProperties StatusUpgradeHaulingItemstoStorageProperties = null!;
    [Authored] public PlaceableAlertProperties StatusIdleProperties = null!;
    [Authored] public PlaceableAlertProperties StatusWorkingProperties = null!;
    [Authored] public PlaceableAlertProperties StatusQueueEmptyProperties = null!;
    [Authored] public PlaceableAlertProperties StatusOrderAwaitedProperties = null!;
    [Authored] public PlaceableAlertProperties StatusResearchAwaitedProperties = null!;
    [Authored] public PlaceableAlertProperties StatusNoRecipeSelectedProperties = null!;
    [Authored] public PlaceableAlertProperties StatusWaitingForProducerProperties = null!;
    [Authored] public PlaceableAlertProperties StatusInactiveProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorExportStorageFullProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorNoItemsToSalvageProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorSeagullsHungryProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorProductionLimitReachedProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorItemsMissingProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorNotLinkedToEnergyGridProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorNoEnergyProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorInefficientGridProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorNoFirewoodProperties = null!;
    [Authored] public PlaceableAlertProperties ErrorResourceProviderBlocked = null!;
    /// <summary>What keeps things from working, the worst first.</summary>
    [Authored] PlaceableAlertProperties[] _malfunctionOrder = [];
    /// <summary>What is made for ever leaves so much in the stores, for the fires.</summary>
    [Authored] public CountedItemProperty FuelReserve = null!;

    public static BuildableSettings Current => GameSettings.Instance!.BuildableSettings;

    public BuildableProperties[] Buildables => _buildables;
    [OnlyAlive] public Decoration? DecorationPrefab => _decorationPrefab;
    [OnlyAlive] public Decoration? CropDecorationPrefab => _cropDecorationPrefab;
    public BuildableProperties? EnergyPoleBuildableProperties => _energyPoleBuildableProperties;
    public DecorationProperties? EnergyPoleDecorationProperties => _energyPoleDecorationProperties;
    [OnlyAlive] public Decoration? EnergyPoleDecorationPrefab => _energyPoleDecorationPrefab;
    public TermRef WeightTotalString => _weightTotalString;

    /// <summary>An alert's place among all; a lower one is worse.</summary>
    public int ReturnRank(PlaceableAlertProperties alert) => Array.IndexOf(_malfunctionOrder, alert);

    public int Compare(Buildable? x, Buildable? y) => x!.Properties.OrderIndex - y!.Properties.OrderIndex;

    /// <summary>Brings buildings into the order of the build menu; those of one kind keep theirs.</summary>
    public void SortBuildableList(List<Buildable> buildables)
    {
        for (var i = 0; i < _buildables.Length; i++) _buildables[i].OrderIndex = i;
        Sorting.SlowSort(buildables, this);
    }

    /// <summary>The end of a fault's text: the research that the town lacks to mend it. Empty if it lacks none.</summary>
    public string ReturnResearchAgainst(PlacementFault fault) =>
        _remedies.TryGetValue(fault, out var remedy)
        && GameSettings.Instance!.TechTree.DescribeLock(remedy) is { Length: > 0 } research
            ? $". {research}"
            : "";

    /// <summary>What a building or decoration reports in a phase.</summary>
    public PlaceableAlertProperties ReturnStatus(BuildPhase phase, bool hasWorkers, bool isCancelled) => phase switch
    {
        BuildPhase.Build => hasWorkers ? StatusBuildingProperties : StatusWaitingForConstructorProperties,
        BuildPhase.Deconstructing => hasWorkers ? StatusDeconstructingProperties : StatusWaitingForDeconstructorProperties,
        BuildPhase.HaulTo when isCancelled => StatusStoppingConstructionProperties,
        BuildPhase.HaulTo => hasWorkers ? StatusResourcesComingProperties : StatusWaitingForResourcesProperties,
        _ when phase.IsWindingDown() => StatusStoppingConstructionProperties,
        BuildPhase.HaulFrom => StatusSalvagingHaulingItemstoStorageProperties,
        BuildPhase.UpgradeHaulTo => StatusUpgradingProperties,
        BuildPhase.UpgradeHaulFrom => StatusUpgradeHaulingItemstoStorageProperties,
        _ => StatusIdleProperties,
    };

    /// <summary>Whether the salvage button works and what it says; no answer where the thing itself decides.</summary>
    public (bool IsAllowed, TermRef Text)? ReturnSalvageAnswer(BuildPhase phase, bool isCancelled) => phase switch
    {
        // Also while something holds the salvage up: that is when the player most needs to take it back.
        BuildPhase.Deconstructing or BuildPhase.SalvageShutdown => (true, CancelDeconstructionTooltip),
        BuildPhase.HaulTo when isCancelled => (true, CancelDeconstructionTooltip),
        BuildPhase.HaulFrom or BuildPhase.UpgradeHaulFrom => (false, HaulFromTooltip),
        BuildPhase.UpgradeShutdown or BuildPhase.UpgradeHaulTo => (false, UpgradeHaulToTooltip),
        _ => null,
    };
}
