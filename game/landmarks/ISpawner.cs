namespace WrackleGame;

/// <summary>A place of a world tile that brings something into the scene when the town comes near.</summary>
public interface ISpawner
{
    ISpawnerType Type { get; }

    /// <summary>On the developer's map.</summary>
    Sprite? Icon { get; }
    WorldTile? WorldTile { get; }
    Vector3 WorldPosition { get; }
    Vector2 WorldPosition2D { get; }
    Vector2 TilePosition { get; }
    WorldRegionType RegionType { get; }
    ScoutingState ScoutingState { get; }
    Sprite? BearingIcon => null;
    WorldMapScoutingId ScoutingId => WorldMapScoutingId.None;
    string Name { get; }

    /// <summary>Raised when the scouting state rises.</summary>
    ISpawnerEvent UpdatedEvent { get; }

    /// <summary>Once, when it is placed on its tile.</summary>
    void Initialize() { }

    /// <summary>Takes what it shows out of the scene; false when there was nothing.</summary>
    bool Despawn(bool destroyInstance);

    void Move(Vector3 movement);

    /// <summary>The scene is centred on the town, so every move of the town gives all spawners a new pose in it.</summary>
    void RepositionRelativeToTownheart(Vector3 townheartPosition, Quaternion townheartRotation);

    void CountItems(InventoryAuditor auditor);

    /// <summary>It only ever rises.</summary>
    void SetScoutingState(ScoutingState state) { }

    void ClearFogOfWar() => WorldManager.ClearFogOfWar(this);
}

public sealed class ISpawnerEvent : Signal<ISpawner>;

public enum ISpawnerType { Wrackle = 0, PointOfInterest = 1, Landmark = 2, Road = 3 }

public enum ISpawnerState { Interactable = 0, NonInteractable = 1, DoNotSpawn = 2 }

/// <summary>How much the player knows of a place.</summary>
public enum ScoutingState { None = 0, Selected = 1, Rumored = 2, Confirmed = 3, Scouted = 4 }

/// <summary>Where a bearing shows. Disabled is for good, and is compared as a whole value.</summary>
[Flags]
public enum BearingFeatures { None = 0, Compass = 1, Marker = 2, Disabled = 32768 }

public enum BearingIconType { None = 0, DistressSignal = 1, QuestionMark = 2, ExclamationMark = 3, Drifter = 4, Seagull = 5 }
