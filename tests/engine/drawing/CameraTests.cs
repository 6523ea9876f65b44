namespace Wrackle.Tests;

public sealed class CameraTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    static Camera MakeCamera(bool orthographic = false)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.SetLocalPose(new(3, 10, -20), Angles.FromEuler(25, -10, 0));
        camera.IsOrthographic = orthographic;
        return camera;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_point_on_the_screen_leads_back_to_its_place_in_the_world(bool orthographic)
    {
        var camera = MakeCamera(orthographic);
        var place = new Vector3(1, 0.5f, 4);
        var onScreen = camera.WorldToScreen(place);
        Assert.True(Vector3.Distance(place, camera.ScreenToWorld(onScreen)) < 0.001f);

        var ray = camera.ScreenToRay(new(onScreen.X, onScreen.Y));
        Assert.True(Vector3.Cross(place - ray.Origin, ray.Direction).Length() < 0.001f);
    }

    [Fact]
    public void Right_and_up_on_the_screen_are_right_and_up_in_the_world()
    {
        var camera = MakeCamera();
        var middle = camera.WorldToScreen(camera.Transform.Position + camera.Transform.Forward * 10);
        Assert.True(Vector3.Distance(middle, new(640, 360, 10)) < 0.01f);
        var upperRight = camera.Transform.Position + camera.Transform.Forward * 10 + camera.Transform.Right + camera.Transform.Up;
        Assert.True(camera.WorldToScreen(upperRight) is { X: > 640, Y: > 360 });
    }

    [Fact]
    public void Only_what_is_before_the_camera_is_visible()
    {
        var camera = MakeCamera();
        var ahead = camera.Transform.Position + camera.Transform.Forward * 10;
        var behind = camera.Transform.Position - camera.Transform.Forward * 10;
        Assert.True(camera.Sees(Bounds.Around(ahead, Vector3.One)));
        Assert.False(camera.Sees(Bounds.Around(behind, Vector3.One)));

        var renderer = new SceneObject("Box").Add<MeshRenderer>();
        renderer.Transform.Position = ahead;
        Assert.True(renderer.IsVisible);
        camera.Layers = 1 << 5;
        Assert.False(renderer.IsVisible);
    }

    [Fact]
    public void Cameras_paint_in_their_order_and_the_first_on_the_screen_is_the_main_one()
    {
        var (late, portrait, early) = (MakeCamera(), MakeCamera(), MakeCamera());
        late.Order = 5;
        portrait.Order = -5;
        portrait.Target = new(64, 64);
        Assert.Equal([portrait, early, late], Camera.All.ToArray());
        Assert.Same(early, Camera.Main);
        early.SceneObject.SetActive(false);
        Assert.Same(late, Camera.Main);
    }
}
