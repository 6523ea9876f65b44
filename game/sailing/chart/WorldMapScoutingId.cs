namespace WrackleGame;

/// <summary>What can be looked for from afar.</summary>
[Flags]
public enum WorldMapScoutingId
{
    None = 0,
    Drifter = 1,
    Seagull = 2,
    Research = 4,
    Cache = 8,
    Quest = 16,
    Food = 32,
    Water = 64,
    PointOfInterest = 128,
    SpecialistDoctor = 1 << 16,
    SpecialistBotanist = 1 << 17,
    SpecialistEngineer = 1 << 18,
    SpecialistArchitect = 1 << 19,
    SpecialistChef = 1 << 20,
    SpecialistFarmer = 1 << 21,
    SpecialistElectrician = 1 << 22,
    SpecialistChemist = 1 << 23,
    SpecialistBirdkeeper = 1 << 24,
    SpecialistAquaculturist = 1 << 25,
}
