namespace WrackleGame;

/// <summary>What the pointer shows. Content stores the numbers.</summary>
public enum CursorState
{
    Normal = 0,
    Select = 1,
    NoMove = 2,
    Move = 3,
    Salvage = 4,
    Rescue = 5,
    Construct = 6,
    TextInput = 7,
    Unselectable = 8,
    OverLandmark = 9,
    Fishing = 16,
    Architect = 17,
    ArchitectSelect = 18,
    ArchitectBlocked = 19,
    ArchitectLink = 20,
}
