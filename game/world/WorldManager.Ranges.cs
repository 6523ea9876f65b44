namespace WrackleGame;

// The circles around the town, and the parents of what floats past it.
public sealed partial class WorldManager
{
    /// <summary>How far beyond the boats' reach things can still be met.</summary>
    const float InteractableMargin = 50;
    const float SpawnMargin = 250;

    public delegate bool IsInRadius(Vector3 position);

    Transform? _worldParent, _wrackleParent;
    CircleWaveHighlighter? _constructionBorder, _swimmingRangeHighlighter, _boatRangeHighlighter;

    /// <summary>The town stays here; it is the world that moves.</summary>
    public static Vector3 WorldCenter => Vector3.Zero;

    public static float InteractableRadius => GameplaySettings.ReturnInteractionRadius() + InteractableMargin;

    /// <summary>Carries the landmarks.</summary>
    public Transform WorldParent => _worldParent = _worldParent.OrNull() ?? new SceneObject("WorldParent").Transform;

    /// <summary>Carries the debris.</summary>
    public Transform WrackleParent => _wrackleParent = _wrackleParent.OrNull() ?? new SceneObject("WrackleParent").Transform;

    static GameplaySettings Gameplay => GameSettings.Instance!.GameplaySettings;

    public static bool IsInInteractionRadius(Vector3 position) => IsWithin(position, GameplaySettings.ReturnInteractionRadius());

    public static bool IsInBoatRadius(Vector3 position) => IsInInteractionRadius(position);

    public static bool IsInSwimmingRadius(Vector3 position) => IsWithin(position, GameplaySettings.ReturnSwimmingRadius());

    public static bool IsInConstructionRadius(Vector3 position) =>
        IsWithin(position, GameplaySettings.ReturnConstructionRadius());

    public static bool IsInteractable(Vector3 position) => IsWithin(position, InteractableRadius);

    /// <summary>Landmarks, debris and roads are in the scene within it.</summary>
    public static bool IsInSpawnRadius(Vector3 position) => IsWithin(position, Gameplay.MapRadius + SpawnMargin);

    public static bool IsOutsideDestructionRadius(Vector3 position) => !IsWithin(position, Gameplay.DestructionRadius);

    /// <summary>For a place in the scene, and a town that is to lie elsewhere in the world.</summary>
    public static bool IsWithinReachFrom(Vector3 townheart, Vector3 position, float radius) =>
        ReturnLocalToWorldPosition(position).IsInRangeXZ(townheart, radius);

    /// <summary>For a place in the scene. While the map is open it measures from the town on the map.</summary>
    public static bool IsInSwimmingRadiusOnWorldMap(Vector3 position) =>
        UIManager.State == UIState.Map && MapTownheart is { } townheart
            ? ReturnLocalToWorldPosition(position).IsInRange(townheart.Position, Gameplay.SwimmingRadius)
            : IsInSwimmingRadius(position);

    /// <summary>Near the map radius, by the difference of the squares.</summary>
    public static bool IsNearInteractableRadius(Vector3 position, float threshold) =>
        Math.Abs(
            position.DistanceToLeveledSquared(WorldCenter) - Gameplay.MapRadius * Gameplay.MapRadius) < threshold * threshold;

    /// <summary>Up the current from the town, within an arc of so many degrees.</summary>
    public static Vector3 ReturnSpawnPoint(float spawnRadius, float spawnRadiusDeviation, float spawnArc)
    {
        var upstream = -GameManager.PhysicsManager!.MovingWrackleDirection
            * Dice.Shared.Range(spawnRadius - spawnRadiusDeviation, spawnRadius);
        var turn = Angles.FromEuler(0, Dice.Shared.Range(-spawnArc / 2, spawnArc / 2), 0);
        return Townheart.Scenario.PositionTownheart + Vector3.Transform(upstream, turn);
    }

    /// <summary>The same place on the waves.</summary>
    public static Vector3 WaterAdjustedPosition(Vector3 inputPosition) => WaterAdjustedPosition(inputPosition.Vector2TopDown());

    public static Vector3 WaterAdjustedPosition(Vector2 inputPosition) =>
        inputPosition.Vector3TopDown(WaterManager.ReturnWaterHeight(inputPosition.X, inputPosition.Y));

    /// <summary>The ring on the water within which the player may build.</summary>
    public void ShowConstructionBorder(bool enabled)
    {
        if (!_constructionBorder.Exists())
        {
            var effects = GameSettings.Instance!.FXSettings;
            if (!enabled || !effects.BuildingRadiusPrefab.Exists()) return;
            _constructionBorder = effects.BuildingRadiusPrefab.Instantiate();
            _constructionBorder.SceneObject.Name = "Construction Border";
            _constructionBorder.Initialize(GameplaySettings.ReturnConstructionRadius(), Vector3.Zero,
                effects.BuildingRadiusColor);
        }
        _constructionBorder.Transform.Position = Construction.TownheartPosition;
        _constructionBorder.SceneObject.SetActive(enabled);
    }

    public void ShowSwimmingRange() => ShowRange(ref _swimmingRangeHighlighter, Gameplay.SwimmingRadius,
        GameSettings.Instance!.FXSettings.SwimmingRangeHighlighterColor);

    public void HideSwimmingRange() => _swimmingRangeHighlighter.OrNull()?.SceneObject.SetActive(false);

    public void ShowBoatRange() => ShowRange(ref _boatRangeHighlighter, Gameplay.InteractionRadius,
        GameSettings.Instance!.FXSettings.BoatRangeHighlighterColor);

    public void HideBoatRange() => _boatRangeHighlighter.OrNull()?.SceneObject.SetActive(false);

    static void ShowRange(ref CircleWaveHighlighter? ring, float radius, Color color)
    {
        if (!ring.Exists())
        {
            ring = GameSettings.Instance!.FXSettings.CircleHighlighterPrefab.OrNull()?.Instantiate();
            ring.OrNull()?.Initialize(radius, WorldCenter, color);
        }
        ring.OrNull()?.SceneObject.SetActive(true);
    }

    static bool IsWithin(Vector3 position, float radius) => position.IsInRangeXZ(Construction.TownheartPosition, radius);
}
