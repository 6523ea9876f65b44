namespace WrackleGame;

public enum PersistenceState { None = 0, Saving = 1, Loading = 2 }

/// <summary>Opens and closes a save or a load: in between, and only then, persistable objects have numbers.</summary>
public static class PersistenceLifeCycle
{
    sealed class Types
    {
        /// <summary>A class whose objects other records refer to joins here, beside its record.</summary>
        public readonly List<IPersistentReferenceLifeCycle> All = [new PersistentReferenceLifeCycle<Agent>()];

        public PersistenceState State;
    }

    static readonly PerProcess<Types> Current = new(() => new());

    // Built once for the process: it depends on nothing but the code.
    static readonly Lazy<SaveFormatter> Formatter = new(() => new(typeof(WorldPersistentData)));

    public static PersistenceState State => Current.Value.State;

    internal static IReadOnlyList<IPersistentReferenceLifeCycle> PersistableTypes => Current.Value.All;

    internal static void Register<T>() where T : class, IPersistentReference =>
        Current.Value.All.Add(new PersistentReferenceLifeCycle<T>());

    public static void OnPrePersistenceAction(PersistenceState state)
    {
        Current.Value.State = state;
        foreach (var type in Current.Value.All) type.OnPrePersistenceAction();
    }

    public static void OnPostPersistenceAction()
    {
        if (State == PersistenceState.None)
        {
            Log.Exception(new PersistenceException(
                "OnPostPersistenceAction was triggered, but OnPrePersistenceAction was not triggered yet."));
            return;
        }
        Current.Value.State = PersistenceState.None;
        foreach (var type in Current.Value.All) type.OnPostPersistenceAction();
    }

    internal static SaveFormatter GetFormatter() => Formatter.Value;

    public static byte[] Serialize(object graph) => GetFormatter().Serialize(graph);

    public static object Deserialize(byte[] bytes) => GetFormatter().Deserialize(bytes);
}

public interface IPersistentReferenceLifeCycle
{
    void OnPrePersistenceAction();
    void OnPostPersistenceAction();
}

public sealed class PersistentReferenceLifeCycle<T> : IPersistentReferenceLifeCycle where T : class, IPersistentReference
{
    public void OnPrePersistenceAction() => PersistentReference<T>.OnPrePersistenceOperation();
    public void OnPostPersistenceAction() => PersistentReference<T>.OnPostPersistenceOperation();
}
