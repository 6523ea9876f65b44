/*
 * Keeps a current camera controller per scene, with its zoom level; Instance searches the scenes
 * when no usable one is stored and remembers what it finds.
 */
namespace WrackleGame;

/// <summary>The player's view of the town.</summary>
public class CameraController : SceneBehaviour
{
    static readonly PerScene<CameraController?> Current = new(() => null);

    public static CameraController? Instance => Current.Value.OrNull() ?? (Current.Value = Scenes.FindFirst<CameraController>());

    public float ZoomLevel { get; private set; }

    public static void SetInstance(CameraController? instance) => Current.Value = instance;

    public void Initialize() { }

    public void SetZoom(float level, bool atOnce) => ZoomLevel = level;
}
