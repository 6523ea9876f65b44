using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum QuestVariableType { Landmark = 1, Actor = 2, PointOfInterest = 3, Buildable = 4, WorldTile = 5 }

/// <summary>
/// Something that a quest refers to by number and that is decided only in play. Each quest has its own copies; a copy finds or
/// places its value when it is first read.
/// </summary>
public abstract class QuestVariableBase
{
    public interface IPersistentData
    {
        uint ID { get; }
    }

    [Authored] uint _id;

    /// <summary>For the log.</summary>
    [Authored] string _name = "";

    readonly List<QuestObjectiveBase> _referencingObjectives = [];

    public uint Id => _id;
    public string Name => _name;
    public Quest? OwningQuest { get; private set; }

    public abstract QuestVariableType Type { get; }

    public QuestVariableBase Clone() => Copying.CopyAuthored(this);

    public virtual void SetOwningQuest(Quest quest) => OwningQuest = quest;

    /// <summary>Finds its value ahead of the first read; false when there is none.</summary>
    public virtual bool Initialize() => true;

    /// <summary>False when the quest can't go on, because the value has left the world.</summary>
    public virtual bool Validate() => true;

    /// <summary>Looks whether its value is still the right one.</summary>
    public virtual void Renew() { }

    /// <summary>The quest has failed.</summary>
    public virtual void Dispose() { }

    /// <summary>Asked of the definition's own variable: whether the quest may start.</summary>
    public virtual bool ConditionsAreMet(QuestProperties questProperties) => true;

    /// <summary>None when the value is no T.</summary>
    public abstract T? Get<T>() where T : class;

    public T? Get<T>(QuestObjectiveBase? objective) where T : class
    {
        if (objective is not null) _referencingObjectives.AddUnique(objective);
        return Get<T>();
    }

    public virtual void Set<T>(T value) where T : class => Log.Error($"A {GetType().Name} can't be set");

    public bool IsReferencedByActiveObjective() =>
        _referencingObjectives.Exists(objective => objective.IsActive && !objective.IsOptional && !objective.IsCompleted());

    public void ClearReferencingObjectives() => _referencingObjectives.Clear();

    protected void OnChanged()
    {
        foreach (var objective in _referencingObjectives.ToList()) objective.ReadVariablesAgain();
    }

    public virtual bool TryGetPersistentData([NotNullWhen(true)] out IPersistentData? persistentData)
    {
        persistentData = null;
        return false;
    }

    /// <summary>False when the record is another variable's.</summary>
    public virtual bool TryRestorePersistentData(IPersistentData persistentData) => false;

    public virtual void RestoreReferences() { }
}
