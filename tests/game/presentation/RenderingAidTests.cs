using WrackleGame;

namespace Wrackle.Tests;

public sealed class RenderingAidTests : HeadlessTest
{
    [Fact]
    public void A_render_target_takes_its_layers_from_the_camera_and_follows_the_screen_down_to_one_pixel()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.SceneObject.Add<RenderTargetManager>();
        Screen.Set(new(1920, 1081));
        var target = RenderTargetManager.AllocateRenderTarget("Foam", 1 << 4, true, -1, RenderTargetDownSample.QUARTER);
        Assert.Same(target, RenderTargetManager.AllocateRenderTarget("Foam", 1 << 5, false, 0, RenderTargetDownSample.FULL));
        Assert.Equal((270, false, true), (target.Target.Height, camera.SeesLayer(4), camera.SeesLayer(5)));

        var old = target.Target;
        Screen.Set(new(3, 3));
        Game.Step();
        Assert.Equal((1, 1, true), (target.LinkedCamera.Target!.Width, target.Target.Height, old.IsReleased));
        Assert.Equal(1, target.LinkedCamera.Transform.Up.Z, 0.001f);
        Assert.Equal(-1, target.LinkedCamera.Transform.Forward.Y, 0.001f);
    }

    [Fact]
    public void Combined_pieces_of_a_turned_parent_stay_where_they_were_and_keep_their_own_colours()
    {
        var parent = new SceneObject("Raft");
        parent.Transform.SetLocalPose(new(5, 0, 0), Angles.FromEuler(0, 90, 0));
        MeshRenderer[] pieces = [Piece(1, Material.Surface), Piece(2, Material.Plain), Piece(3, Material.Surface)];
        Piece(4, Material.Surface).SceneObject.SetActive(false);
        var before = Describe([pieces[0], pieces[2], pieces[1]]);

        MeshCombiner.CombineMeshesInChildren(parent, destroyOriginal: true);
        var merged = parent.Find("Combined_Raft")!.GetAllInChildren<MeshRenderer>();
        Assert.Equal([Material.Surface, Material.Plain], merged.Select(renderer => renderer.Material));
        Assert.All(before.Zip(Describe(merged)), pair =>
        {
            Assert.True(Vector3.Distance(pair.First.Place, pair.Second.Place) < 0.001f);
            Assert.True(Vector3.Distance(pair.First.Normal, pair.Second.Normal) < 0.02f);
            Assert.Equal(pair.First.Red, pair.Second.Red);
        });
        Assert.DoesNotContain(pieces, piece => piece.Exists());

        MeshRenderer Piece(byte number, Material material)
        {
            var piece = new SceneObject("Piece", parent.Transform).Add<MeshRenderer>();
            (piece.Material, piece.Mesh) = (material, MeshShapes.Plane(1));
            piece.Mesh.Vertices[0].Red = number;
            piece.Transform.SetLocalPose(new(number, 0, 1), Angles.FromEuler(20 * number, 30, 0));
            piece.Transform.LocalScale = new(number);
            return piece;
        }

        static List<(Vector3 Place, Vector3 Normal, byte Red)> Describe(IEnumerable<MeshRenderer> renderers) =>
        [
            .. from renderer in renderers
               from index in renderer.Mesh!.Indices
               let vertex = renderer.Mesh!.Vertices[index]
               select (renderer.Transform.ToWorld(vertex.Position), Vector3.Transform(vertex.Normal, renderer.Transform.Rotation),
                   vertex.Red),
        ];
    }
}
