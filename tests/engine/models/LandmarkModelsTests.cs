/*
 * Checks the layouts of models that have ground points and gathers the misplaced anchors of all of
 * them, so that one failure lists each as "model: anchor". FaultsOf holds moorings against the
 * outline and places to stand against the triangles that JoinedGround reaches. Both questions are
 * answered from above by Surrounds, and Carries adds the height.
 */
using System.Numerics;

namespace Wrackle.Tests;

public sealed class LandmarkModelsTests : HeadlessTest
{
    static readonly string[] PlacesToStand = ["landing", "wait", "lookout", "work_"];

    [Fact]
    public void Boats_moor_clear_of_every_landmark_and_drifters_can_walk_to_all_of_its_places()
    {
        var models = new ModelLibrary(Path.Combine(Content.Folder, "models"), Cache.Of("models"));
        var landmarks = models.Names.Select(Models.Layout).Where(layout => layout.GroundPoints.Length > 0).ToArray();
        Assert.NotEmpty(landmarks);
        Assert.Empty(landmarks.SelectMany(layout => FaultsOf(layout).Select(name => $"{layout.Name}: {name}")));
    }

    static IEnumerable<string> FaultsOf(ModelLayout layout)
    {
        var outline = layout.Anchors.Where(anchor => anchor.IsOneOf("outline")).Select(layout.PositionOf).ToArray();
        var ground = JoinedGround(layout);
        foreach (var anchor in layout.Anchors)
        {
            var place = layout.PositionOf(anchor);
            if (anchor.IsOneOf("mooring") && Surrounds(outline, place)) yield return anchor.Name;
            var isStoodOn = PlacesToStand.Any(name => anchor.Name.StartsWith(name, StringComparison.Ordinal));
            if (isStoodOn && !ground.Exists(corners => Carries(corners, place))) yield return anchor.Name;
        }
    }

    /// <summary>The triangles that are reached from the first one across shared edges.</summary>
    static List<Vector3[]> JoinedGround(ModelLayout layout)
    {
        var left = layout.GroundTriangles.Chunk(3).ToList();
        List<int[]> reached = [left[0]];
        // Two common corner indices make a shared edge, so triangles that touch in one corner stay
        // apart. Each round moves one triangle over, which ends the loop.
        while (left.Find(next => reached.Exists(known => known.Intersect(next).Count() >= 2)) is { } found)
        {
            left.Remove(found);
            reached.Add(found);
        }
        return [.. reached.Select(triangle => triangle.Select(index => layout.GroundPoints[index]).ToArray())];
    }

    static bool Carries(Vector3[] corners, Vector3 place) =>
        Surrounds(corners, place) && corners.Any(corner => MathF.Abs(corner.Y - place.Y) < 0.1f);

    static bool Surrounds(Vector3[] convex, Vector3 place)
    {
        // The sign of Y tells on which side of an edge the place lies. Equal signs mean inside for
        // either winding, and zero, on the edge, counts as inside.
        var sides = convex.Select((from, i) => Vector3.Cross(convex[(i + 1) % convex.Length] - from, place - from).Y).ToArray();
        return sides.All(side => side >= 0) || sides.All(side => side <= 0);
    }
}
