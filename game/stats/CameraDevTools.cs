namespace WrackleGame;

/// <summary>A second camera that films the town.</summary>
public static class CameraDevTools
{
    /// <summary>While it films, the player's camera rests.</summary>
    public static bool CinematicCameraIsActive => false;
}
