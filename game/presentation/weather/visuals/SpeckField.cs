namespace WrackleGame;

/// <summary>
/// Gives the renderer beside it a mesh of loose triangles, which a shader moves into the view as raindrops, flakes or marks on
/// the water. They cost the game's thread nothing, and run on the sea's clock: see shaders/speck.glsl.
/// </summary>
public sealed class SpeckField : Component
{
    /// <summary>The mesh reaches so far that no camera leaves its bounds.</summary>
    const float Reach = 4000;

    [Authored] int _count = 1000;

    protected override void OnCreated()
    {
        var dice = new Dice(_count);
        var vertices = new MeshVertex[_count * 3];
        for (var speck = 0; speck < _count; speck++)
        {
            var seed = new Vector3(dice.Range(-Reach, Reach), dice.Range(-Reach, Reach), dice.Range(-Reach, Reach));
            var rank = (byte)(255 * speck / _count);
            for (var corner = 0; corner < 3; corner++)
                vertices[speck * 3 + corner] = new() { Position = seed, Red = (byte)corner, Green = rank };
        }
        var renderer = Get<MeshRenderer>()!;
        renderer.CastsShadow = false;
        renderer.Mesh = new(vertices, [.. Enumerable.Range(0, vertices.Length).Select(index => (uint)index)]);
    }
}
