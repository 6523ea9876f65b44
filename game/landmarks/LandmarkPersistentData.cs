/*
 * Records a landmark's state and rebuilds the landmark from it. The constructor copies the place,
 * parts, taken moorings and seed from a behaviour; RestoreLandmark later has a behaviour create
 * the object and then puts the moorings back. References have steps of their own,
 * PopulateReferences and RestoreReferences, which callers run separately.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One kind of a landmark's parts in its record.</summary>
public interface ILandmarkInteractablePersistentData
{
    void Restore(Landmark landmark);
}

/// <summary>What is left of a landmark: kept by its spawner while the town is away, and written into saves.</summary>
[Serializable]
public sealed class LandmarkPersistentData : PersistentReference<Landmark>
{
    readonly int _behaviourIndex;
    readonly Vector3 _position;
    readonly Quaternion _rotation;
    readonly ILandmarkInteractablePersistentData[]? _interactables;
    /// <summary>
    /// Only points that are occupied or reserved, each with its index: if just the second of three
    /// is taken, there is one record with index 1. Null when none is taken.
    /// </summary>
    readonly LandmarkMooringPointPersistentData[]? _mooringPoints;
    readonly LandmarkActionsBehaviourPersistentData? _behaviour;
    /// <summary>
    /// Tells a seed of 0 from no seed: null is stored as (false, 0) and read back as null, while 0
    /// is stored as (true, 0) and read back as 0.
    /// </summary>
    readonly bool _hasSeed;
    readonly int _seed;

    public LandmarkPersistentData(LandmarkBehaviour behaviour) : base(behaviour.Landmark)
    {
        _behaviourIndex = behaviour.GetIndex();
        (_hasSeed, _seed) = (behaviour.Seed.HasValue, behaviour.Seed ?? 0);
        if (behaviour is ActionsBehaviour actions) _behaviour = new(actions);
        // Without an object in the scene only the index, the seed and the actions are recorded;
        // place, parts and moorings keep their defaults.
        if (behaviour.Landmark.OrNull() is not { } landmark) return;
        (_position, _rotation) = (landmark.Transform.Position, landmark.Transform.Rotation);
        _interactables = [new LandmarkSalvageablePersistentData(landmark), new LandmarkScavengeablePersistentData(landmark)];
        // A captain who is on the way must find the place kept for the boat again.
        LandmarkMooringPointPersistentData[] taken =
        [
            .. landmark.MooringPoints.Index()
                .Where(point => !point.Item.IsEmpty || point.Item.IsReserved)
                .Select(point => new LandmarkMooringPointPersistentData(point.Item, point.Index)),
        ];
        if (taken.Length > 0) _mooringPoints = taken;
    }

    public int BehaviourIndex => _behaviourIndex;
    public Vector3 Position => _position;
    public Quaternion Rotation => _rotation;
    public IReadOnlyList<ILandmarkInteractablePersistentData>? Interactables => _interactables;
    public IReadOnlyList<LandmarkMooringPointPersistentData>? MooringPoints => _mooringPoints;
    public LandmarkActionsBehaviourPersistentData? Behaviour => _behaviour;
    public int? Seed => _hasSeed ? _seed : null;

    /// <summary>
    /// False for a null behaviour and for one that has nothing worth keeping by its own
    /// RequiresPersistence.
    /// </summary>
    public static bool TryReturnLandmarkPersistentData(
        [NotNullWhen(true)] out LandmarkPersistentData? record, LandmarkBehaviour? behaviour) =>
        (record = behaviour is not null && behaviour.RequiresPersistence() ? new(behaviour) : null) is not null;

    /// <summary>
    /// Also false when the record was made without a landmark in the scene, since it then has no
    /// parts.
    /// </summary>
    public bool TryReturnLandmarkInteractablePersistentData<T>([NotNullWhen(true)] out T? record)
        where T : class, ILandmarkInteractablePersistentData =>
        (record = _interactables?.OfType<T>().FirstOrDefault()) is not null;

    /// <summary>
    /// Puts the landmark back where it was recorded, under no parent.
    /// </summary>
    public void RestoreLandmark(LandmarkBehaviour behaviour) => RestoreLandmark(behaviour, _position, _rotation, null);

    public void RestoreLandmark(LandmarkBehaviour behaviour, Vector3 position, Quaternion rotation, Transform? parent)
    {
        // The mooring records need the new object's points, so the landmark has to be created
        // before they are restored.
        var landmark = Instance = behaviour.RestoreLandmark(this, position, rotation, parent);
        foreach (var record in _mooringPoints ?? []) record.Restore(landmark.MooringPoints);
    }

    public void PopulateReferences()
    {
        foreach (var record in _mooringPoints ?? []) record.PopulateReferences();
        _behaviour?.PopulateReferences();
    }

    public void RestoreReferences() => _behaviour?.RestoreReferences();
}
