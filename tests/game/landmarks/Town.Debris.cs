using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Debris and buoys for tests, and their books.</summary>
public sealed partial class Town
{
    /// <summary>The pieces within reach.</summary>
    public List<WrackleGame.Wrackle> Debris => GameManager.WorldManager!.WrackleInWorld;

    static World Sea => GameManager.WorldManager!.World!;

    /// <summary>
    /// One piece of these items, as in "driftwood 3". It belongs to no patch, so it outlasts no save and no move.
    /// </summary>
    public WrackleGame.Wrackle Float(string items, (float X, float Z) at)
    {
        var contents = Items(items);
        var composition = new CompositionInventory(contents);
        composition.Fill(null);
        WracklePool.Instance.Aquire(out var piece, contents[0].ItemProperties.WrackleProperties, new(at.X, 0, at.Z), true);
        piece!.InitializeComposition(composition);
        Sea.Tiles[0].AddWrackle((WrackleGame.Wrackle)piece);
        return (WrackleGame.Wrackle)piece;
    }

    /// <summary>
    /// A patch such as "wood_drift", at a place of the scene. It is saved, and stays behind when the town sails.
    /// </summary>
    public PointOfInterestSpawner Patch(string kind, (float X, float Z) at)
    {
        var place = WorldManager.ReturnLocalToWorldPosition(new(at.X, 0, at.Z));
        var tile = Sea.Tiles.First(candidate => candidate.WorldBounds.Contains(place.Vector2TopDown()));
        var patch = new PointOfInterestSpawner(Assets.Get<PointOfInterestProperties>(kind), place - tile.WorldPosition);
        tile.AddPointOfInterestSpawner(patch);
        patch.RepositionRelativeToTownheart(Sea.TownheartWorldPosition, Sea.TownheartRotation);
        patch.Spawn();
        return patch;
    }

    /// <summary>Drops a buoy as a click would: none where a player couldn't.</summary>
    /// <param name="at">A place of the scene.</param>
    /// <param name="kind">"swimming_marker", "boat_marker" or "fishing_marker".</param>
    /// <param name="size">0, 1 or 2, for a radius of 15, 30 or 45.</param>
    public Marker? Mark((float X, float Z) at, string kind = "swimming_marker", int size = 1)
    {
        var tool = Assets.Get<MarkerCursorProperties>(kind);
        tool.SetRadiusIntervalIndex(size);
        return tool.TryToPlaceMarker(new Vector3(at.X, 0, at.Z));
    }

    /// <summary>What floats within reach, spoken for or not.</summary>
    public int Afloat(string item) =>
        Debris.Sum(piece => piece.Inventory.ReturnAllItems().Count(one => one.Properties == Kind(item)));
}
