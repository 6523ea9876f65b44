namespace Wrackle.Tests;

public sealed class TransformTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"expected {expected}, was {actual}");

    [Fact]
    public void Poses_follow_the_parents_and_survive_a_new_parent()
    {
        var raft = new SceneObject("raft").Transform;
        var mast = new SceneObject("mast", raft).Transform;
        var flag = new SceneObject("flag", mast).Transform;
        mast.LocalPosition = new(0, 0, 2);
        flag.LocalPosition = new(0, 3, 1);
        AssertNear(new(0, 3, 3), flag.Position);

        // A quarter turn to the right takes +z to +x.
        raft.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);
        raft.Position = new(10, 0, 0);
        AssertNear(new(13, 3, 0), flag.Position);
        AssertNear(Vector3.UnitX, flag.Forward);

        flag.SetParent(null);
        AssertNear(new(13, 3, 0), flag.Position);
        AssertNear(Vector3.UnitX, flag.Forward);
        flag.SetParent(raft);
        AssertNear(new(0, 3, 3), flag.LocalPosition);
        AssertNear(new(0, 3, 3), raft.ToLocal(flag.Position));
        Assert.Throws<InvalidOperationException>(() => raft.SetParent(flag));
    }
}
