namespace WrackleGame;

/// <summary>The parts of the building panel. Several elements may answer with the same id.</summary>
[Flags]
public enum BuildablePanelElementId
{
    None = 0,
    Activation = 1 << 0,
    Durability = 1 << 1,
    Malfunction = 1 << 2,
    Storage = 1 << 3,
    LiquidStorage = 1 << 4,
    MooringPoint = 1 << 5,
    Boat = 1 << 6,
    Workshop = 1 << 7,
    Farm = 1 << 8,
    House = 1 << 9,
    Research = 1 << 10,
    Birdhouse = 1 << 11,
    SmallStorage = 1 << 12,
    EnergyItemProducer = 1 << 13,
    EnergyManualProducer = 1 << 14,
    EnergyGridLink = 1 << 15,
    EnergyStorage = 1 << 16,
    EnergyGridInformation = 1 << 17,
    Fisher = 1 << 18,
    School = 1 << 19,
    Radio = 1 << 20,
    MedPod = 1 << 21,
    ArchitectStation = 1 << 22,
    TownMovement = 1 << 23,
    Watchtower = 1 << 24,
    TownTugger = 1 << 25,
    FishFarm = 1 << 26,
    StorageFilter = 1 << 27,
    WaterDistribution = 1 << 28,
    Field = 1 << 29,
    WeightInformation = 1 << 30,
}

/// <summary>A part of the building panel that shows itself for the buildings it has something to say about.</summary>
public interface IBuildablePanelElement : IAlive
{
    BuildablePanelElementId Id { get; }

    /// <summary>Whether it shows.</summary>
    bool Activate(Buildable buildable, bool finished);

    void Deactivate();
}
