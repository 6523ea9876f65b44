namespace WrackleGame;

/// <summary>Why a project can't be worked on, by anybody or by one drifter. Content names them; none may change.</summary>
[Flags]
public enum ProjectBlocker
{
    None = 0,
    AgentHasAssignment = 1,
    AgentSlotsFull = 2,
    Locked = 4,
    HumanOnly = 8,
    ExportRequirement = 16,
    NoSwimming = 32,
    NoBoatAvailable = 64,
    InventorySpace = 128,
    StorageSpace = 256,
    SharableEmptyItemList = 512,
    AnimalOnly = 1024,
    NoAvailableMooringPointAtTarget = 2048,
    ConstructionNotAttachedToTown = 4096,
    BoatOutOfRange = 8192,
    NoResearch = 16384,
    EnergyGridFull = 32768,
    BuildingNotAvailable = 65536,
    EnergyGridRequiresNoEnergy = 131072,
    NoItemAvailable = 262144,
    NoClinicAvailable = 524288,
    NoWaterNeed = 1048576,
    UnableToProduce = 2097152,
    NoWay = 4194304,

    /// <summary>Only told, and no reason to leave it: whoever waits for the result still does it as part of other work.</summary>
    NobodysDuty = 8388608,
    AgentIsDead = 268435456,

    /// <summary>Worth doing only for a drifter that has nothing else to do.</summary>
    Idle = 536870912,
    All = 1073741824,
}
