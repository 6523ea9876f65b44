using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MooringTests : IDisposable
{
    const string Harbour = """
        BuildableProperties test_jetty:
          { name: Building_Pontoon, category: decks, requiredResources: [driftwood 1], prefab: test_jetty }
        Template test_jetty:
          base: building
          Buildable: { properties: test_jetty }
          MooringPoint:
            mooringTransform: /Berth
            entranceTransform: /Berth
            mooringTarget: /Berth
            ropeAttachmentPoint: /
            blockedMalfunction: berth_blocked
            startingBoat: test_dinghy
          /Berth: { position: 0 0 -8, Target: { targetGraphType: WaterSurface } }

        BuildableProperties test_dinghy:
          { name: Building_Pontoon, category: decks, requiredResources: [driftwood 1], prefab: test_dinghy }
        Template test_dinghy:
          Buildable: { properties: test_dinghy, staticTransform: /Static, buoyantTransform: /Buoyant,
            visualPrefab: /Buoyant/Visual }
          Inventory: {}
          PhysicsController: { properties: boat_physics }
          BoxCollider: {}
          Boat: { type: SalvagingBoat, ropeAttachment: /, captainPosition: /Buoyant, crewPositions: [/Buoyant] }
          Navigator: { targetGraphType: WaterSurface, isVessel: true, width: 5, terrainMovementValues: [WaterSurface 9 1] }
          /Static: {}
          /Buoyant: { /Visual: { VisualPrefab: {} } }
        Template test_reef:
          Obstacle: { targetGraphType: WaterSurface, polygon: { vertices: [/A, /B, /C, /D] } }
          /A: { position: 0.5 0 0.5 }
          /B: { position: 0.5 0 -0.5 }
          /C: { position: -0.5 0 -0.5 }
          /D: { position: -0.5 0 0.5 }
        """;

    readonly Town _town = Town.Start(drifters: 2, content: Harbour);

    public MooringTests() => _town.Place("test_jetty", at: (0, 5), finished: true);

    MooringPoint Jetty => _town.Buildings("test_jetty")[0].Get<MooringPoint>()!;

    public void Dispose() => _town.Dispose();

    /// <summary>Blocks the cells between the two corners, both included.</summary>
    static void Reef(int left, int bottom, int right, int top)
    {
        var middle = new Vector3(left + right, 0, bottom + top) / 2;
        var reef = Assets.Get<Template>("test_reef").Root.Instantiate(middle, Quaternion.Identity);
        reef.Transform.LocalScale = new(right - left + 0.8f, 1, top - bottom + 0.8f);
        reef.Get<Obstacle>()!.Initialize();
    }

    [Theory]
    [InlineData(4, false, true)]
    [InlineData(5, false, false)]
    [InlineData(8, true, true)]
    [InlineData(9, true, false)]
    public void A_berth_is_blocked_when_its_boat_cannot_get_out_of_the_harbour(int gap, bool hasBoat, bool isBlocked)
    {
        if (hasBoat) Jetty.SpawnStartingBoat();
        Reef(-16, -12, -14, 24);
        Reef(14, -12, 16, 24);
        Reef(-16, -12, 16, -10);
        Reef(-16, 22, -1, 24);
        Reef(gap, 22, 16, 24);
        _town.Run(0.1f);
        GameEvent.Dispatch(GameEventType.ConstructionGraphUpdated);
        _town.Run(0.5f);
        Assert.Equal(isBlocked, Jetty.IsBlocked);
    }

    [Fact]
    public void A_boat_is_in_its_berth_again_after_a_load_and_leaves_only_when_its_passenger_is_aboard()
    {
        Jetty.SpawnStartingBoat();
        _town.Run(0.5f);
        _town.SaveAndLoad();
        _town.RunUntil(() => _town.Drifters.TrueForAll(drifter => drifter.Assignment is null or { IsIdleProject: true }));
        var (boat, captain, passenger) = (Jetty.MooredBoat!, _town.Drifters[0], _town.Drifters[1]);
        Assert.Same(boat, Jetty.LinkedBoat);
        Assert.Same(Jetty.EmbarkTarget, boat.Navigator.ReturnTarget());

        Assert.True(Jetty.Reserve(captain) && boat.ReservePassage(passenger));
        var embarking = Jetty.EmbarkCoroutine(captain);
        Assert.True(embarking.MoveNext() && embarking.MoveNext());
        boat.BoardPassenger(passenger);
        Assert.False(embarking.MoveNext());
        Assert.Equal((true, false, boat.Navigator), (Jetty.IsEmpty, Jetty.IsReserved, captain.ReturnNavigator()));

        Assert.True(Jetty.Reserve(captain) && Jetty.MoorBoat(boat));
        boat.Disembark(captain, disembarkPassengers: true);
        Assert.All(_town.Drifters, drifter => Assert.Equal(Navigator.TerrainType.Construction, drifter.Navigator.Terrain));
    }
}
