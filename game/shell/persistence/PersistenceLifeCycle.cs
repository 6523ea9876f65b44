namespace WrackleGame;

public enum PersistenceState { None = 0, Saving = 1, Loading = 2 }

/// <summary>Opens and closes a save or a load: in between, and only then, persistable objects have numbers.</summary>
public static class PersistenceLifeCycle
{
    sealed class Types
    {
        public readonly List<IPersistentReferenceLifeCycle> All = [.. OfTheGame];

        public PersistenceState State;
        public bool IsCapturing;
    }

    /// <summary>A class is persistable by having a record that derives from <see cref="PersistentReference{T}"/>.</summary>
    static readonly IPersistentReferenceLifeCycle[] OfTheGame =
    [
        .. typeof(PersistenceLifeCycle).Assembly.GetTypes().Select(ReferencedType).OfType<Type>().Distinct()
            .Select(type => typeof(PersistentReferenceLifeCycle<>).MakeGenericType(type))
            .Select(lifeCycle => (IPersistentReferenceLifeCycle)Activator.CreateInstance(lifeCycle)!),
    ];

    static readonly PerProcess<Types> Current = new(() => new());

    // Built once for the process: it depends on nothing but the code.
    static readonly Lazy<SaveFormatter> Formatter = new(() => new(typeof(WorldPersistentData)));

    public static PersistenceState State => Current.Value.State;

    /// <summary>
    /// Only then does a new record give its object a number. The town plays on while the save is written, and what leaves it
    /// meanwhile makes records too: a second number would break the save's references to the object.
    /// </summary>
    public static bool IsCapturing => Current.Value.IsCapturing;

    /// <summary>For classes from outside the game, as tests and benchmarks have them.</summary>
    internal static void Register<T>() where T : class, IPersistentReference =>
        Current.Value.All.Add(new PersistentReferenceLifeCycle<T>());

    public static void OnPrePersistenceAction(PersistenceState state)
    {
        Current.Value.State = state;
        Current.Value.IsCapturing = state == PersistenceState.Saving;
        foreach (var type in Current.Value.All) type.OnPrePersistenceAction();
        if (state == PersistenceState.Saving) InventoryPersistentData.InitialzeSavedInventories();
        else InventoryPersistentData.InitializeRestoredInventories();
    }

    /// <summary>All records are made; what is left is to write them.</summary>
    public static void OnCaptured() => Current.Value.IsCapturing = false;

    public static void OnPostPersistenceAction()
    {
        OnCaptured();
        if (State == PersistenceState.None)
        {
            Log.Exception(new PersistenceException(
                "OnPostPersistenceAction was triggered, but OnPrePersistenceAction was not triggered yet."));
            return;
        }
        Current.Value.State = PersistenceState.None;
        foreach (var type in Current.Value.All) type.OnPostPersistenceAction();
    }

    /// <summary>The T of a record that derives from <see cref="PersistentReference{T}"/>, directly or not.</summary>
    static Type? ReferencedType(Type record)
    {
        if (record.ContainsGenericParameters || record.BaseType is not { } parent) return null;
        var isReference = parent.IsGenericType && parent.GetGenericTypeDefinition() == typeof(PersistentReference<>);
        return isReference ? parent.GenericTypeArguments[0] : ReferencedType(parent);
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
