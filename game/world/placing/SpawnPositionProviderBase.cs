/*
 * Chooses where debris appears, either around the world's origin within a range or on an arc up
 * the current. Initialize has to run before the first draw, because it works out the fields that
 * the draws read, and these are zero until then.
 */
namespace WrackleGame;

/// <summary>Draws places for debris.</summary>
public interface ISpawnPositionProvider
{
    Vector3 ReturnInitialSpawnPosition(bool outsideConstructionRadius);

    Vector3 ReturnSpawnPosition();
}

public abstract class SpawnPositionProviderBase : Asset, ISpawnPositionProvider
{
    public abstract void Initialize(GameplaySettings settings, Vector3 current);

    public abstract Vector3 ReturnInitialSpawnPosition(bool outsideConstructionRadius);

    public abstract Vector3 ReturnSpawnPosition();
}

/// <summary>Anywhere around the town.</summary>
public sealed class ActivateSpawnPositionProvider : SpawnPositionProviderBase
{
    float _range, _constructionRadius;

    public override void Initialize(GameplaySettings settings, Vector3 current) =>
        (_range, _constructionRadius) = (settings.MapRadius - settings.SpawnRadiusDeviation, settings.ConstructionRadius);

    public override Vector3 ReturnInitialSpawnPosition(bool outsideConstructionRadius) =>
        WrackleGame.RandomPosition(Vector3.Zero, _range, clearRadius: outsideConstructionRadius ? _constructionRadius : 0);

    /// <summary>
    /// Later debris may also land inside the construction radius, since a clear radius of 0 keeps
    /// nothing free.
    /// </summary>
    public override Vector3 ReturnSpawnPosition() => ReturnInitialSpawnPosition(outsideConstructionRadius: false);
}

/// <summary>Up the current from the town, so that it drifts by.</summary>
public sealed class ActiveSpawnPositionProvider : SpawnPositionProviderBase
{
    /// <summary>From 0 at the destruction radius to 1 at the map radius.</summary>
    [Authored] public float DistanceRange;
    [Authored] public float AngleRange;

    Vector3 _upstream;

    /// <summary>
    /// With a destruction radius of 100, a map radius of 300 and a DistanceRange of 0.25 the vector
    /// is 150 long. A DistanceRange beyond 0 to 1 is clamped to the nearer radius.
    /// </summary>
    public override void Initialize(GameplaySettings settings, Vector3 current) =>
        _upstream = -current.Direction() * Numbers.Lerp(settings.DestructionRadius, settings.MapRadius, DistanceRange.Clamp01());

    public override Vector3 ReturnInitialSpawnPosition(bool outsideConstructionRadius) => ReturnSpawnPosition();

    /// <summary>
    /// Turning about the vertical axis alone keeps the distance, so the places lie on an arc that
    /// reaches AngleRange to either side.
    /// </summary>
    public override Vector3 ReturnSpawnPosition() =>
        Vector3.Transform(_upstream, Angles.FromEuler(0, Dice.Shared.Range(-AngleRange, AngleRange), 0));
}
