namespace WrackleGame;

/// <summary>The kinds of work. A duty has one, a project may have several. Saves hold the numbers; none may change.</summary>
[Flags]
public enum AssignmentType
{
    None = 0,
    Constructing = 1,
    BuoySalvaging = 2,
    Deprecated_Rescueing = 4,
    LiquidHandling = 8,
    Fishing = 16,
    Hauling = 32,
    Crafting = 64,
    Cooking = 128,
    Deprecated_Sailing = 256,
    LandmarkInteraction = 512,
    AnimalHandling = 1024,
    Researching = 2048,
    EelectricityManagement = 4096,
    Medicine = 8192,
    Botany = 16384,
    Engineering = 32768,
    Architect = 65536,
    Farming = 131072,
    Studying = 536870912,

    /// <summary>Marks work that is offered to drifters who found nothing else.</summary>
    Idle = 1073741824,
}
