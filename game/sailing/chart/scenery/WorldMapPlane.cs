namespace WrackleGame;

/// <summary>A flat square, one unit across, for a material that paints its own picture.</summary>
public sealed class WorldMapPlane : Component
{
    static readonly PerProcess<Mesh> Square = new(() =>
    {
        var mesh = MeshShapes.Plane(1);
        for (var i = 0; i < mesh.Vertices.Length; i++) mesh.Vertices[i].Position /= mesh.Bounds.Size.X;
        mesh.Changed();
        return mesh;
    });

    protected override void OnCreated() => Get<MeshRenderer>()!.Mesh ??= Square.Value;
}
