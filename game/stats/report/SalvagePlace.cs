namespace WrackleGame;

/// <summary>Names a landmark's salvage action by where it lies, which a load doesn't change.</summary>
[Serializable]
public readonly record struct SalvagePlace(int TileIndex, Vector2 TilePosition, int ActionIndex)
{
    public static SalvagePlace Of(LandmarkBehaviour? landmark, LandmarkActionSalvage action)
    {
        var spawner = GameManager.WorldManager?.World?.AllLandmarks.FirstOrDefault(place => place.LandmarkBehaviour == landmark);
        var index = (landmark as ActionsBehaviour)?.Actions.ToList().IndexOf(action) ?? 0;
        return new(spawner?.WorldTile?.Index ?? -1, spawner?.TilePosition ?? default, index);
    }
}
