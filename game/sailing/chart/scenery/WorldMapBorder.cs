/*
 * Fits the chart's edge to the world whenever a tile is added or removed. OnWorldUpdated derives
 * two areas: the world itself, which gets the walls, and the sheet, which is the world plus any
 * eastern padding and sizes the sides, notches, table and zones. It needs WorldMapManager.WorldMap
 * to be set when the component is enabled.
 */
namespace WrackleGame;

/// <summary>The margin of the chart, which grows with the world, and the walls along it that stop a steered town.</summary>
public sealed class WorldMapBorder : Component
{
    /// <summary>
    /// The numbers count quarter turns from north; WorldMapInnerBorder multiplies them by 90
    /// degrees.
    /// </summary>
    public enum Sides { North = 0, East = 1, South = 2, West = 3 }

    /// <summary>Of the walls.</summary>
    [Authored] float _width = 1000;
    [Authored] WorldMapTable _table = null!;
    /// <summary>Blank paper east of the last tile, while the world still grows.</summary>
    [Authored] float _paddingEast;
    [Authored] Transform _paddingFogOfWar = null!;
    [Authored] WorldMapInnerBorder _north = null!, _east = null!, _south = null!, _west = null!;
    /// <summary>North-west, north-east, south-east, south-west.</summary>
    [Authored] Transform[] _notches = [];

    FlatBody? _walls;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.WorldTileAdded, OnWorldUpdated);
        GameEventDispatcher.AddListener(GameEventType.WorldTileRemoved, OnWorldUpdated);
        // Lays everything out for the tiles that already exist; the event itself isn't read.
        OnWorldUpdated(null);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.WorldTileAdded, OnWorldUpdated);
        GameEventDispatcher.RemoveListener(GameEventType.WorldTileRemoved, OnWorldUpdated);
    }

    void OnWorldUpdated(GameEvent? gameEvent)
    {
        var world = WorldManager.ReturnWorldBounds();
        var padding = WorldManager.HasEndTile ? 0 : _paddingEast;
        // With a world 3000 wide and a padding of 500 the sheet is 3500 wide, and the padding's
        // middle lies 250 east of the last tile.
        var sheet = world with { Size = world.Size + new Vector2(padding, 0) };
        _paddingFogOfWar.SceneObject.SetActive(padding > 0);
        _paddingFogOfWar.Position = new(world.Max.X + padding / 2, _paddingFogOfWar.Position.Y, world.Center.Y);
        _paddingFogOfWar.LocalScale = new(padding, 1, world.Height);

        // Shifts the numbers on the sides that run from west to east, hence 0 for the other two.
        var offset = WorldManager.ReturnFirstTileOffsetX();
        _north.UpdateWorldBounds(sheet, Sides.North, offset);
        _east.UpdateWorldBounds(sheet, Sides.East, 0);
        _south.UpdateWorldBounds(sheet, Sides.South, offset);
        _west.UpdateWorldBounds(sheet, Sides.West, 0);
        foreach (var (notch, corner) in _notches.Zip(CornersOf(sheet))) notch.Position = corner.Vector3TopDown(0);
        _table.UpdateWorldBounds(sheet);
        WorldMapManager.WorldMap!.ShowZonesWithin(sheet);
        // Takes the world and not the sheet, so the town is stopped before the blank padding.
        BuildWalls(world);
    }

    void BuildWalls(Rect world)
    {
        // The old body goes first, or walls at the former edge would remain.
        _walls?.Remove();
        _walls = WorldMapManager.WorldMap!.Bodies.Add(Vector2.Zero, isFixed: true);
        var outer = world.Grow(_width);
        // North, east, south and west, each reaching over the corners so that no gap is left
        // there.
        _walls.AddOutline(CornersOf(new(outer.X, world.Max.Y, outer.Width, _width)));
        _walls.AddOutline(CornersOf(new(world.Max.X, outer.Y, _width, outer.Height)));
        _walls.AddOutline(CornersOf(new(outer.X, outer.Y, outer.Width, _width)));
        _walls.AddOutline(CornersOf(new(outer.X, outer.Y, _width, outer.Height)));
    }

    /// <summary>
    /// From the north-west clockwise, the order that _notches must also have, as the two are paired
    /// by index.
    /// </summary>
    static Vector2[] CornersOf(Rect area) => [new(area.X, area.Max.Y), area.Max, new(area.Max.X, area.Y), area.Min];
}
