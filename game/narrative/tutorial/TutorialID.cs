namespace WrackleGame;

/// <summary>The topics of the tutorial panel. Saves store the numbers.</summary>
public enum TutorialID
{
    None = 0,
    BasicControls = 1,
    SalvagingWrackle = 2,
    Workshops = 3,
    MovingTheTown = 4,
    Research = 5,
    Energy = 6,
    Weight = 7,
    DrifterManagement = 8,
    Pollution = 9,
    DrifterExpertise = 10,
    DrifterNeeds = 11,
    DrifterMorale = 12,
    TownBeauty = 13,
    Farming = 14,
    FishFarming = 15,
}
