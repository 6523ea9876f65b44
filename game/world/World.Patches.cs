using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// Patches of debris that the story puts into the world.
public sealed partial class World
{
    /// <summary>Ahead of the town and up to distanceY to either side, whole within the tile's north and south edges.</summary>
    public bool TrySpawnPointOfInterest([NotNullWhen(true)] out PointOfInterestSpawner? spawner,
        PointOfInterestProperties properties, float distanceX, float distanceY, float radius, int iterations,
        float landmarkRadius)
    {
        var center = new Vector2(ClampPositionX(TownheartWorldPosition.X + distanceX),
            ClampPositionY(TownheartWorldPosition.Z + Dice.Shared.Range(-distanceY, distanceY)));
        for (var i = 0; i < iterations; i++)
        {
            var place = center + Dice.Shared.InDisc() * radius;
            if (!TryReturnTileContainingPositionX(out var tile, place.X)) continue;
            place.Y = ClampY(place.Y, tile.WorldBounds.Grow(-properties.Radius));
            if (TryPlace(out spawner, properties, tile, place, landmarkRadius)) return true;
        }
        return FoundNoPlace(out spawner, properties);
    }

    public bool TrySpawnPointOfInterest([NotNullWhen(true)] out PointOfInterestSpawner? spawner,
        PointOfInterestProperties properties, Vector3 worldPosition, float radius, int iterations, float landmarkRadius)
    {
        for (var i = 0; i < iterations; i++)
        {
            var place = worldPosition.Vector2TopDown() + Dice.Shared.InDisc() * radius;
            if (!TryReturnTileContainingPosition(out var tile, place)) continue;
            if (TryPlace(out spawner, properties, tile, place, landmarkRadius)) return true;
        }
        return FoundNoPlace(out spawner, properties);
    }

    public float ClampPositionX(float positionX) =>
        _tiles.Count == 0 ? 0 : Math.Clamp(positionX, _tiles[0].WorldBounds.X, _tiles[^1].WorldBounds.Max.X);

    public float ClampPositionY(float positionY) => _tiles.Aggregate(positionY, (y, tile) => ClampY(y, tile.WorldBounds));

    static float ClampY(float y, Rect bounds) => y < bounds.Y ? bounds.Y : Math.Min(y, bounds.Max.Y);

    static bool TryPlace([NotNullWhen(true)] out PointOfInterestSpawner? spawner, PointOfInterestProperties properties,
        WorldTile tile, Vector2 place, float landmarkRadius)
    {
        spawner = null;
        if (tile.Landmarks.Any(landmark => landmark.WorldPosition2D.IsInRange(place, properties.Radius + landmarkRadius)))
            return false;
        spawner = new(properties, (place - tile.Offset).Vector3TopDown(0));
        tile.AddPointOfInterestSpawner(spawner);
        return true;
    }

    static bool FoundNoPlace(out PointOfInterestSpawner? spawner, PointOfInterestProperties properties)
    {
        Log.Error($"Unable to spawn Point of Interest '{properties}'");
        spawner = null;
        return false;
    }
}
