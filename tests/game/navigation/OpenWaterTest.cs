using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// A test on empty water well away from the town, with bare decks, rocks and travellers. Places count from its middle.
/// </summary>
public abstract class OpenWaterTest : GameTest
{
    protected const float DeckHeight = 0.6f;

    static readonly Vector3 Middle = new(100, 0, 100);

    protected OpenWaterTest()
    {
        Content.LoadText("""
            Template test_swimmer:
              LineRenderer: {}
              Navigator:
                targetGraphType: [WaterSurface, Constructions, VessaNavMesh]
                radius: 0.4
                width: 0.8
                rotationSpeed: 540
                transitionCost: 30
                terrainMovementValues: [WaterSurface 3 1, Construction 4 1, VessaNavMesh 4 1]
                transitions:
                  - { type: Arc, startingGraph: WaterSurface, targetGraph: Constructions, thresholdDistance: 2.2, height: 0.6 }
                  - { type: Arc, startingGraph: Constructions, targetGraph: WaterSurface, thresholdDistance: 3.5, height: 0.8 }
            Template test_walker: { base: test_swimmer, Navigator: { targetGraphType: Constructions } }
            Template test_boat:
              PathfinderNavigator: { terrain: Vessel }
              Navigator: { targetGraphType: WaterSurface, width: 5, terrainMovementValues: [WaterSurface 9 1] }
            Template test_buoy: { Target: { targetGraphType: WaterSurface, radius: 0.5 } }
            Template test_place:
              HierarchicalNodeMarker: {}
              Target: { targetGraphType: Constructions, primaryMarker: /, radius: 0.2 }
            Template test_rock: { Obstacle: { targetGraphType: WaterSurface } }
            """);
        StartGame();
    }

    protected static Grid Water => GameManager.GraphManager!.WaterSurfaceGraph;

    protected static NavMesh Decks => GameManager.GraphManager!.ConstructionGraph;

    protected static Vector3 At(float x, float z, float y = 0) => Middle + new Vector3(x, y, z);

    protected static GridNode Cell(int x, int z) => Water.ReturnNode(At(x, z))!;

    protected static Target Buoy(float x, float z) => Make<Target>("test_buoy", At(x, z));

    /// <summary>One place on a deck.</summary>
    protected static Target Place(float x, float z)
    {
        var place = Make<Target>("test_place", At(x, z, DeckHeight));
        place.PrimaryMarker!.AddToConstructionGraph();
        return place;
    }

    /// <summary>Places a step and a half apart, both ends included.</summary>
    protected static Target[] Walkway(Vector2 from, Vector2 to)
    {
        var steps = (int)MathF.Ceiling(Vector2.Distance(from, to) / 1.5f);
        return [.. Enumerable.Range(0, steps + 1).Select(i => Vector2.Lerp(from, to, i / (float)steps))
            .Select(p => Place(p.X, p.Y))];
    }

    /// <summary>Blocks exactly the cells between the two corners, both included, after the next frame.</summary>
    protected static Obstacle Rock(int left, int bottom, int right, int top)
    {
        var rock = Make<Obstacle>("test_rock", At((left + right) / 2f, (bottom + top) / 2f));
        var (x, z) = ((right - left) / 2f + 0.4f, (top - bottom) / 2f + 0.4f);
        rock.Initialize([Corner(x, z), Corner(x, -z), Corner(-x, -z), Corner(-x, z)], []);
        return rock;

        Transform Corner(float across, float along)
        {
            var corner = new SceneObject("Corner", rock.Transform).Transform;
            corner.LocalPosition = new(across, 0, along);
            return corner;
        }
    }

    /// <summary>A swimmer, a walker who never swims, or a boat.</summary>
    protected Navigator Traveller(string kind, float x, float z, float y = 0)
    {
        var traveller = Make<Navigator>($"test_{kind}", At(x, z, y));
        Game.Step();
        return traveller;
    }

    /// <summary>Sends it off and gives every place that it passed, counted from the middle, until it stood still again.</summary>
    protected List<Vector3> Travel(Navigator traveller, ITarget target, bool allowIncompletePath = false, float frame = 1 / 30f)
    {
        Assert.True(traveller.StartNavigation(target, allowIncompletePath));
        return Follow(traveller, frame);
    }

    protected List<Vector3> Follow(Navigator traveller, float frame = 1 / 30f)
    {
        List<Vector3> trail = [];
        var hasStopped = Game.RunUntil(() =>
        {
            trail.Add(traveller.Position - Middle);
            return traveller.State == NavigatorState.Idling;
        }, 120, frame);
        Assert.True(hasStopped, $"Still {traveller.State} at {trail[^1]}");
        return trail;
    }

    static T Make<T>(string template, Vector3 position) where T : Component =>
        Assets.Get<Template>(template).Root.Instantiate(position, Quaternion.Identity).Get<T>()!;
}
