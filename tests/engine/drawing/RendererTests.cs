namespace Wrackle.Tests;

public sealed class RendererTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Those_that_share_mesh_and_material_are_painted_together_while_they_are_active()
    {
        var mesh = new Mesh([new() { Position = Vector3.One }], []);
        var crates = Enumerable.Range(0, 3).Select(i => new SceneObject("Crate").Add<MeshRenderer>()).ToArray();
        foreach (var crate in crates) crate.Mesh = mesh;
        Assert.Equal(3, Assert.Single(MeshGroup.All.ToArray()).Count);

        crates[0].Material = Material.Preview;
        crates[1].SceneObject.SetActive(false);
        Assert.Equal([crates[2]], MeshGroup.All.ToArray().Single(group => group.Material == Material.Surface).Members.ToArray());

        crates[2].SceneObject.Destroy();
        _game.Step();
        Assert.Equal([crates[0]], Assert.Single(MeshGroup.All.ToArray()).Members.ToArray());
    }

    [Fact]
    public void Particles_that_were_stopped_live_to_their_end()
    {
        var smoke = new SceneObject("Smoke").Add<Particles>();
        smoke.Look = new() { Rate = 20, Life = new(0.5f, 0.5f) };
        _game.Run(0.4f);
        Assert.InRange(smoke.Living.Length, 6, 9);
        smoke.Stop();
        Assert.True(smoke.IsPlaying);
        _game.Run(0.6f);
        Assert.False(smoke.IsPlaying);
    }

    [Fact]
    public void The_sea_rises_and_falls_by_no_more_than_its_waves()
    {
        Waves.Set(Waves.Calm);
        var heights = Enumerable.Range(0, 500).Select(i =>
        {
            Waves.Time = i * 0.1f;
            return Waves.HeightAt(i * 0.37f, -i * 0.11f);
        }).ToArray();
        Assert.InRange(heights.Max(), 0.06f, 0.122f);
        Assert.InRange(heights.Min(), -0.122f, -0.06f);
    }

    [Fact]
    public void What_is_carried_off_loses_the_outline()
    {
        var store = new SceneObject("Store").Add<MeshRenderer>();
        var crate = new SceneObject("Crate").Add<MeshRenderer>();
        crate.Transform.SetParent(store.Transform);
        var mark = store.SceneObject.Add<OutlineMark>();
        _game.Step();
        Assert.Equal([store, crate], mark.Members.ToArray());

        crate.Transform.SetParent(null);
        _game.Step();
        Assert.Equal([store], mark.Members.ToArray());
    }

    [Fact]
    public void Outlines_are_painted_in_their_order_also_when_it_is_told_later()
    {
        var chosen = new SceneObject("Chosen").Add<OutlineMark>();
        chosen.Order = 2;
        var pointedAt = new SceneObject("Pointed at").Add<OutlineMark>();
        pointedAt.Order = 1;
        Assert.Equal([pointedAt, chosen], OutlineMark.All.ToArray());
        pointedAt.Enabled = false;
        pointedAt.Order = 3;
        Assert.Equal([chosen], OutlineMark.All.ToArray());
        pointedAt.Enabled = true;
        Assert.Equal([chosen, pointedAt], OutlineMark.All.ToArray());
    }
}
