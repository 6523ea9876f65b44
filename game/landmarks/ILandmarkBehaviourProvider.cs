using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Hands out landmark definitions: a single one, or one of a collection.</summary>
public interface ILandmarkBehaviourProvider
{
    string Name { get; }
    float Radius { get; }
    bool SpawnsEnabled => true;

    LandmarkBehaviour? ReturnLandmarkBehaviour(Vector3 worldPosition);
    LandmarkBehaviour? ReturnLandmarkBehaviour(WorldRegionType regionType);
    bool ReturnIsInteractable();
    bool ReturnHasLandmarkActionReference<T>() where T : LandmarkAction;

    /// <summary>Whether it could hand out that one.</summary>
    bool ReturnIsLandmarkBehaviour(LandmarkBehaviour? behaviour);
}

/// <summary>For content that may name either a landmark or a collection.</summary>
public struct LandmarkBehaviourProviderReference : ILandmarkBehaviourProvider
{
    [Authored] LandmarkBehaviour? _landmarkBehaviour;
    [Authored] LandmarkBehaviourCollection? _landmarkBehaviourCollection;

    public readonly string Name => Provider?.Name ?? "NULL";
    public readonly float Radius => Provider?.Radius ?? 0;
    public readonly bool SpawnsEnabled => Provider?.SpawnsEnabled ?? true;

    readonly ILandmarkBehaviourProvider? Provider =>
        (ILandmarkBehaviourProvider?)_landmarkBehaviour ?? _landmarkBehaviourCollection;

    public readonly bool TryGet([NotNullWhen(true)] out ILandmarkBehaviourProvider? provider) =>
        (provider = Provider) is not null;

    public readonly LandmarkBehaviour? ReturnLandmarkBehaviour(Vector3 worldPosition) =>
        Provider?.ReturnLandmarkBehaviour(worldPosition);

    public readonly LandmarkBehaviour? ReturnLandmarkBehaviour(WorldRegionType regionType) =>
        Provider?.ReturnLandmarkBehaviour(regionType);

    public readonly LandmarkBehaviour? ReturnLandmarkBehaviour(LandmarkSpawner spawner) =>
        ReturnLandmarkBehaviour(spawner.RegionType);

    public readonly bool ReturnIsInteractable() => Provider?.ReturnIsInteractable() ?? false;

    public readonly bool ReturnHasLandmarkActionReference<T>() where T : LandmarkAction =>
        Provider?.ReturnHasLandmarkActionReference<T>() ?? false;

    public readonly bool ReturnIsLandmarkBehaviour(LandmarkBehaviour? behaviour) =>
        Provider?.ReturnIsLandmarkBehaviour(behaviour) ?? false;

    public override readonly string ToString() => Provider?.ToString() ?? "NULL";
}
