/*
 * Builds a small scene from a fixed camera and two models side by side along x.
 */
namespace WrackleDesktop;

/// <summary>Scenes to look at by hand.</summary>
static class Showrooms
{
    public static void Open(string name)
    {
        Waves.Set(Waves.Calm);
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.SetLocalPose(new(0, 14, -22), Angles.FromEuler(30, 0, 0));
        // Climbs four folders from the program's own, so the build output must lie that deep
        // beside content.
        Models.Open(Path.Combine(AppContext.BaseDirectory, "../../../../content/models"));
        var x = -8f;
        foreach (var model in new[] { "general_store", "small_tree" })
        {
            var house = new SceneObject(model).Add<ModelView>();
            house.Model = Models.Get(model);
            house.Transform.LocalPosition = new(x, 0.6f, 0);
            x += 9;
        }
    }
}
