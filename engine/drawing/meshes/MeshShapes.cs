using System.Numerics;

namespace Keel;

/// <summary>Plain meshes that need no model, white and open to the sky: their colour is a tint.</summary>
public static class MeshShapes
{
    /// <summary>Lies flat, ten metres across, made of so many squares a side.</summary>
    public static Mesh Plane(int squares)
    {
        var vertices = new MeshVertex[(squares + 1) * (squares + 1)];
        var indices = new List<uint>(squares * squares * 6);
        for (var z = 0; z <= squares; z++)
            for (var x = 0; x <= squares; x++)
            {
                var at = z * (squares + 1) + x;
                vertices[at] = Vertex(new(10f * x / squares - 5, 0, 10f * z / squares - 5), Vector3.UnitY);
                if (x == squares || z == squares) continue;
                var (vertex, above) = ((uint)at, (uint)(at + squares + 1));
                indices.AddRange([vertex, above, vertex + 1, vertex + 1, above, above + 1]);
            }
        return new(vertices, [.. indices]);
    }

    public static MeshVertex Vertex(Vector3 place, Vector3 normal) =>
        new() { Position = place, Normal = normal, Red = 255, Green = 255, Blue = 255, Openness = 255 };
}
