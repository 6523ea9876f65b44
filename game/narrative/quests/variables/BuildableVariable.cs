using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A building that one objective sets and a later one reads.</summary>
public sealed class BuildableVariable : QuestVariableBase
{
    [Serializable]
    public sealed class PersistentData(BuildableVariable variable) : IPersistentData
    {
        readonly uint _id = variable.Id;
        readonly PersistentReference<Buildable>.Reference? _reference = variable._buildable;

        public uint ID => _id;
        public Buildable? Buildable => _reference;
    }

    Buildable? _buildable;
    PersistentData? _persistentData;

    public override QuestVariableType Type => QuestVariableType.Buildable;

    public override T? Get<T>() where T : class => _buildable.OrNull() as T;

    public override void Set<T>(T value)
    {
        if (value is Buildable buildable) _buildable = buildable;
    }

    public override bool TryGetPersistentData([NotNullWhen(true)] out IPersistentData? persistentData) =>
        (persistentData = _buildable.Exists() ? new PersistentData(this) : null) is not null;

    public override bool TryRestorePersistentData(IPersistentData persistentData)
    {
        if (persistentData.ID != Id) return false;
        _persistentData = persistentData as PersistentData;
        if (_persistentData is null) Log.Error("Unable to restore BuildableVariable.PersistentData, cast failed.");
        return true;
    }

    public override void RestoreReferences() => (_buildable, _persistentData) = (_persistentData?.Buildable, null);
}
