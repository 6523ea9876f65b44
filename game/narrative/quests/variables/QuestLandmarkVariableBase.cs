using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A landmark that the quest finds or places once. It is saved, so that a load places no second one.</summary>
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

    LandmarkSpawner? _landmarkSpawner;

    /// <summary>Held from the load until the first read.</summary>
    PersistentData? _persistentData;

    public override QuestVariableType Type => QuestVariableType.Landmark;

    public override bool Initialize() => (_landmarkSpawner ??= TryRestore() ?? GetLandmarkSpawner()) is not null;

    public override bool Validate() => !IsReferencedByActiveObjective() || _landmarkSpawner?.WorldTile?.IsActive == true;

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

    /// <summary>Whether any place of a kind serves as well, so that who has sailed past the first needn't turn round.</summary>
    public virtual bool IsServedBy(LandmarkBehaviour? kind) => false;

    protected abstract LandmarkSpawner? GetLandmarkSpawner();

    LandmarkSpawner? TryRestore()
    {
        if (_persistentData is not { } record) return null;
        _persistentData = null;
        if (!record.TryGet(out var spawner)) Log.Error("Unable to restore landmark variable.");
        return spawner;
    }
}
