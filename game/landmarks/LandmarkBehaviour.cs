namespace WrackleGame;

/// <summary>What can be done at a landmark.</summary>
public class LandmarkBehaviour : Asset
{
    static readonly PerScene<bool> CameraLocked = new(() => false);

    /// <summary>It holds the camera until the player moves it.</summary>
    public static bool IsCameraLocked { get => CameraLocked.Value; set => CameraLocked.Value = value; }
}
