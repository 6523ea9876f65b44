using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Keel;

[Flags]
enum Hooks : ushort
{
    None = 0,
    Created = 1,
    Enabled = 2,
    Started = 4,
    Frame = 8,
    LateFrame = 16,
    PhysicsStep = 32,
    Disabled = 64,
    Destroyed = 128,
    AppPaused = 256,
    AppFocusChanged = 512,
    AppQuit = 1024,
}

/// <summary>What Keel knows of a component class, found once: which hooks it has, its order, how to make one.</summary>
sealed class ComponentClass
{
    static readonly ConcurrentDictionary<Type, ComponentClass> Known = [];

    public readonly Type Type;
    public readonly Hooks Hooks;
    public readonly int Order;
    // Most classes of a scene are copied once or twice, and compiling takes as long as a thousand copies.
    const int WorthCompiling = 4;
    int _copies;
    Action<object, object>? _copyFields;

    ComponentClass(Type type)
    {
        Type = type;
        Order = type.GetCustomAttribute<OrderAttribute>()?.Value ?? 0;
        Hooks = type == typeof(Component) ? Hooks.None : Of(type.BaseType!).Hooks | OwnHooks(type);
        Make = () => (Component)Activator.CreateInstance(type)!;
    }

    public Func<Component> Make { get; private set; }

    public static ComponentClass Of(Type type) => Known.GetOrAdd(type, type => new(type));

    /// <summary>Copies the authored fields.</summary>
    public void CopyFields(Living from, Living to)
    {
        if (++_copies == WorthCompiling) Workers.Run(Compile);
        (_copyFields ??= FieldCopier.For(Type).Compile(preferInterpretation: true))(from, to);
    }

    public bool Has(Hooks hook) => (Hooks & hook) != 0;

    /// <summary>Beside the game, which goes on with the slow forms meanwhile.</summary>
    void Compile()
    {
        Make = Expression.Lambda<Func<Component>>(Expression.New(Type)).Compile();
        _copyFields = FieldCopier.For(Type).Compile();
    }

    static Hooks OwnHooks(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var found = Hooks.None;
        // By name: asked for all methods, the runtime would describe every inherited one too, and keep them.
        foreach (var hook in Enum.GetValues<Hooks>())
            if (type.GetMember($"On{hook}", MemberTypes.Method, own).Any(method => ((MethodInfo)method).IsVirtual)) found |= hook;
        return found;
    }
}

static class ComponentClass<T> where T : Component
{
    public static readonly ComponentClass Value = ComponentClass.Of(typeof(T));
}
