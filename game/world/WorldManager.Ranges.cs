namespace WrackleGame;

// The circles around the town, and the parents of what floats past it.
public sealed partial class WorldManager
{
    /// <summary>How far beyond the boats' reach things can still be met.</summary>
    const float InteractableMargin = 50;

    Transform? _worldParent, _wrackleParent;
    CircleWaveHighlighter? _constructionBorder;

    /// <summary>The town stays here; it is the world that moves.</summary>
    public static Vector3 WorldCenter => Vector3.Zero;

    public static float InteractableRadius => GameplaySettings.ReturnInteractionRadius() + InteractableMargin;

    /// <summary>Carries the landmarks.</summary>
    public Transform WorldParent => _worldParent = _worldParent.OrNull() ?? new SceneObject("WorldParent").Transform;

    /// <summary>Carries the debris.</summary>
    public Transform WrackleParent => _wrackleParent = _wrackleParent.OrNull() ?? new SceneObject("WrackleParent").Transform;

    public static bool IsInInteractionRadius(Vector3 position) => IsWithin(position, GameplaySettings.ReturnInteractionRadius());

    public static bool IsInBoatRadius(Vector3 position) => IsInInteractionRadius(position);

    public static bool IsInSwimmingRadius(Vector3 position) => IsWithin(position, GameplaySettings.ReturnSwimmingRadius());

    public static bool IsInConstructionRadius(Vector3 position) =>
        IsWithin(position, GameplaySettings.ReturnConstructionRadius());

    public static bool IsInteractable(Vector3 position) => IsWithin(position, InteractableRadius);

    /// <summary>From the scene to the map. A town that has not sailed lies at the map's origin.</summary>
    public static Vector3 ReturnLocalToWorldPosition(Vector3 localPosition) => localPosition;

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

    static bool IsWithin(Vector3 position, float radius) => position.IsInRangeXZ(Construction.TownheartPosition, radius);
}
