/*
 * Measures path searches, the making of a grid, and changes to the graphs in a generated town.
 * Setup loads its own templates, starts a town, and has BuildTown fill in _house and _farDoor
 * before the paths that need them are made. The two search benchmarks reuse their path objects
 * through Search, while the others work on the grid or on that one house and door.
 */
using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>
/// Ways round and through a town of 150 buildings. The goals: 40 ms across the whole sea, 2 ms within the town, no garbage;
/// 250 ms and 60 MB for the grid; 2 ms for placing or removing a building.
/// </summary>
public class NavigationBench
{
    const int Streets = 10, HousesPerStreet = 15, Pitch = 8;

    BenchGame _game = null!;
    Navigator _boat = null!, _drifter = null!;
    Target _farBuoy = null!, _farDoor = null!;
    Obstacle _house = null!;
    PathfinderPath _across = null!, _within = null!;

    [GlobalSetup]
    public void Setup()
    {
        _game = new("""
            Template bench_drifter:
              Navigator:
                targetGraphType: [WaterSurface, Constructions]
                width: 0.8
                transitionCost: 30
                terrainMovementValues: [WaterSurface 3 1, Construction 4 1]
            Template bench_boat: { Navigator: { targetGraphType: WaterSurface, terrainMovementValues: [WaterSurface 9 1] } }
            Template bench_buoy: { Target: { targetGraphType: WaterSurface } }
            Template bench_place: { HierarchicalNodeMarker: {}, Target: { targetGraphType: Constructions, primaryMarker: / } }
            Template bench_house:
              Obstacle: { targetGraphType: WaterSurface, polygon: { vertices: [/A, /B, /C, /D] } }
              /A: { position: 3 0 3 }
              /B: { position: 3 0 -3 }
              /C: { position: -3 0 -3 }
              /D: { position: -3 0 3 }
            """);
        _game.StartTown();
        BuildTown();
        (_boat, _farBuoy) = (Make<Navigator>("bench_boat", -350, 2), Make<Target>("bench_buoy", 350, 2));
        // Starts at the west end of the first street, whose lanes lie at z -36.5 and -35.5. The
        // last door is at x 60, z 36.5, so the way leads through the whole town.
        _drifter = Make<Navigator>("bench_drifter", -60, -36);
        _game.Frames.Run(0.1f);
        (_across, _within) = (new(_boat, _farBuoy), new(_drifter, _farDoor));
    }

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    /// <summary>
    /// The straight line at z 2 runs into the row of houses around z 0, which cover z -3 to 3.
    /// </summary>
    [Benchmark]
    public int AcrossTheSea() => Search(_across);

    [Benchmark]
    public int WithinTheTown() => Search(_within);

    /// <summary>
    /// A new grid each time, so the cost of its memory is measured too.
    /// </summary>
    [Benchmark]
    public Grid MakeTheGrid()
    {
        var grid = new Grid();
        grid.Initialize();
        return grid;
    }

    [Benchmark]
    public void PlaceAndRemoveABuilding()
    {
        var (footprint, door) = (new PathfindingPolygon(_house, _house.Polygon), _farDoor.PrimaryMarker!);
        footprint.UpdateGraphs();
        // The door leaves the construction graph and returns to it below, because WithinTheTown
        // leads to this same door.
        door.RemoveFromConstructionGraph();
        footprint.OnDestroy();
        door.AddToConstructionGraph();
        PathfindingEvent.TryDispatch();
    }

    /// <summary>
    /// Resets the path and queues it before the query runs. The length is read straight after
    /// Execute, so the search must be finished by then, hence async: false. A search without a
    /// result throws, since a quick failure would look like a good time.
    /// </summary>
    static int Search(PathfinderPath path)
    {
        path.Recalculate();
        path.SetState(NavigatorPathState.Queued);
        PathfinderQuery.Get(path).Execute(1, async: false);
        return path.Length > 0 ? path.Length : throw new InvalidOperationException("The benchmark found no way");
    }

    /// <summary>Rows of houses along streets of two lanes, which a cross street at their west end joins.</summary>
    void BuildTown()
    {
        for (var street = 0; street < Streets; street++)
        {
            // Integer division puts the streets at z -40 to 32, and in the same way the houses at
            // x -56 to 56.
            var z = (street - Streets / 2) * Pitch;
            for (var house = 0; house < HousesPerStreet; house++)
            {
                var built = Make<Obstacle>("bench_house", (house - HousesPerStreet / 2) * Pitch, z);
                built.Initialize();
                // Keeps the house at the origin, street 5 and house 7, for
                // PlaceAndRemoveABuilding.
                if ((street, house) == (Streets / 2, HousesPerStreet / 2)) _house = built;
            }
            for (var x = -60f; x <= 60; x += 1.5f)
            {
                AddPlace(x, z + 3.5f);
                // Overwritten at each step, so the east end of the last street remains.
                _farDoor = AddPlace(x, z + 4.5f);
            }
            // Four places, 1.4 apart, bridge the 7 between the upper lane and the next street's
            // lower one: the fourth lies at z + 10.1, the next lane at z + 11.5.
            for (var step = 1; step < 5; step++) AddPlace(-60, z + 4.5f + 1.4f * step);
        }
    }

    static Target AddPlace(float x, float z)
    {
        var place = Make<Target>("bench_place", x, z);
        place.PrimaryMarker!.AddToConstructionGraph();
        return place;
    }

    static T Make<T>(string template, float x, float z) where T : Component =>
        Assets.Get<Template>(template).Root.Instantiate(new Vector3(x, 0, z), Quaternion.Identity).Get<T>()!;
}
