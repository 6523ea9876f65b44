/*
 * Fill puts two vertices at each point of a line, half the width to either side, and joins
 * neighbouring pairs by two triangles. The result is in world space.
 */
namespace WrackleDesktop;

/// <summary>Makes a band out of a line's points: flat on the water, or turned to whoever looks.</summary>
static class Ribbon
{
    public static void Fill(Mesh mesh, LineRenderer line, Vector3 eye)
    {
        var points = line.Points;
        // A loop repeats its first point at the end to close the band.
        var count = points.Length + (line.IsLoop ? 1 : 0);
        // With an unchanged count the vertices are overwritten in place and the old indices still
        // fit.
        var isNew = mesh.Vertices.Length != count * 2;
        var vertices = isNew ? new MeshVertex[count * 2] : mesh.Vertices;
        var toWorld = line.IsLocal ? line.Transform.ToWorldMatrix : Matrix4x4.Identity;
        for (var i = 0; i < count; i++)
        {
            var place = PointAt(i);
            // An open line's ends have one neighbour, so they stand in for the missing one.
            var before = line.IsLoop || i > 0 ? PointAt(i - 1) : place;
            var after = line.IsLoop || i < count - 1 ? PointAt(i + 1) : place;
            var facing = line.LiesFlat ? Vector3.UnitY : (eye - place).Direction();
            var side = Vector3.Cross(after - before, facing).Direction() * (line.Width / 2);
            vertices[i * 2] = MeshShapes.Vertex(place - side, facing);
            vertices[i * 2 + 1] = MeshShapes.Vertex(place + side, facing);
        }
        if (isNew) mesh.Replace(vertices, Indices(count));
        else mesh.Changed();

        // Wraps around: of four points, -1 gives the last and 4 the first.
        Vector3 PointAt(int i) => Vector3.Transform(line.Points[(i + line.PointCount) % line.PointCount], toWorld);
    }

    static uint[] Indices(int count)
    {
        var indices = new List<uint>();
        // The first pair of points gives the triangles 0, 1, 2 and 2, 1, 3.
        for (uint i = 0; i + 1 < count; i++) indices.AddRange([i * 2, i * 2 + 1, i * 2 + 2, i * 2 + 2, i * 2 + 1, i * 2 + 3]);
        return [.. indices];
    }
}
