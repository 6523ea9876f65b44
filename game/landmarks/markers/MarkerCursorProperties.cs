namespace WrackleGame;

/// <summary>A tool with which the player drops markers of one kind.</summary>
public abstract class MarkerCursorProperties : CursorProperties
{
    [Authored] public Marker MarkerPrefab = null!;
}
