using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace WrackleGame;

/// <summary>
/// A landmark that the quest finds or places at the first read. One that was placed for the quest is its only one. One that was
/// found gives way to the nearest of its kind once it is emptied or far behind, or the town lies at another. It is saved, so
/// that a load places no second one.
/// </summary>
public abstract class QuestLandmarkVariableBase : QuestVariableBase
{
    [Serializable]
    public sealed class PersistentData(uint id, LandmarkSpawner spawner) : IPersistentData
    {
        readonly uint _id = id;
        readonly LandmarkSpawner.PersistentReference _reference = spawner.GetPersistentReference();

        public uint ID => _id;

        public bool TryGet([NotNullWhen(true)] out LandmarkSpawner? found) => _reference.TryGet(out found);
    }

    /// <summary>A place farther behind the town than this isn't worth turning round for.</summary>
    const float ReachBehind = 1000;

    protected static Vector3 Town => WorldManager.TryReturnWorld(out var world) ? world.ShownTownheartPosition : default;

    LandmarkSpawner? _landmarkSpawner;

    /// <summary>Held from the load until the first read.</summary>
    PersistentData? _persistentData;

    public override QuestVariableType Type => QuestVariableType.Landmark;

    public override bool Initialize() => (_landmarkSpawner ??= TryRestore() ?? GetLandmarkSpawner()) is not null;

    public override bool Validate() => !IsReferencedByActiveObjective() || _landmarkSpawner?.WorldTile?.IsActive == true;

    public override void Renew()
    {
        if (_landmarkSpawner is not { } own || FindAnother() is not { } nearest || nearest == own) return;
        var isThere = nearest.WorldPosition.IsInRangeXZ(Town, GameplaySettings.ReturnInteractionRadius());
        if (IsWorthTheWay(own) && !isThere) return;
        _landmarkSpawner = nearest;
        OnChanged();
    }

    public override void Dispose()
    {
        _landmarkSpawner?.Dispose();
        _landmarkSpawner = null;
    }

    public override T? Get<T>() where T : class => Initialize() ? _landmarkSpawner as T : null;

    public override bool TryGetPersistentData([NotNullWhen(true)] out IPersistentData? persistentData) =>
        (persistentData = _landmarkSpawner is { } spawner ? new PersistentData(Id, spawner) : _persistentData) is not null;

    public override bool TryRestorePersistentData(IPersistentData persistentData)
    {
        if (persistentData.ID != Id) return false;
        _persistentData = persistentData as PersistentData;
        if (_persistentData is null) Log.Error("Unable to restore QuestLandmarkVariable.PersistentData, cast failed.");
        return true;
    }

    /// <summary>The nearest that is worth the way. None is as good as one that was placed for the quest.</summary>
    protected virtual LandmarkSpawner? FindAnother() => null;

    /// <summary>Neither emptied nor far behind.</summary>
    protected virtual bool IsWorthTheWay(LandmarkSpawner place) => place.WorldPosition.X >= Town.X - ReachBehind;

    protected static LandmarkSpawner? Nearest(IEnumerable<LandmarkSpawner> places) =>
        places.MinBy(place => Vector3.DistanceSquared(place.WorldPosition, Town));

    protected abstract LandmarkSpawner? GetLandmarkSpawner();

    LandmarkSpawner? TryRestore()
    {
        if (_persistentData is not { } record) return null;
        _persistentData = null;
        if (!record.TryGet(out var spawner)) Log.Error("Unable to restore landmark variable.");
        return spawner;
    }
}
