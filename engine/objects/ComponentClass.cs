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
    static readonly Dictionary<Type, ComponentClass> Known = [];

    public readonly Type Type;
    public readonly Hooks Hooks;
    public readonly int Order;
    public readonly Func<Component> Make;

    Action<object, object>? _copyFields;

    ComponentClass(Type type)
    {
        Type = type;
        Order = type.GetCustomAttribute<OrderAttribute>()?.Value ?? 0;
        foreach (var hook in Enum.GetValues<Hooks>())
            if (hook != Hooks.None && Overrides(type, "On" + hook)) Hooks |= hook;
        Make = type.IsAbstract
            ? () => throw new InvalidOperationException($"{type.Name} is abstract")
            : Expression.Lambda<Func<Component>>(Expression.New(type)).Compile();
    }

    public static ComponentClass Of(Type type)
    {
        lock (Known)
        {
            if (!Known.TryGetValue(type, out var known)) Known[type] = known = new(type);
            return known;
        }
    }

    /// <summary>Copies the authored fields; how is compiled when the class is copied for the first time.</summary>
    public void CopyFields(Living from, Living to) => (_copyFields ??= FieldCopier.For(Type))(from, to);

    public bool Has(Hooks hook) => (Hooks & hook) != 0;

    static bool Overrides(Type type, string hook)
    {
        for (var t = type; t is not null && t != typeof(Component); t = t.BaseType)
            if (t.GetMember(hook, MemberTypes.Method,
                    BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Any(m => ((MethodInfo)m).IsVirtual)) return true;
        return false;
    }
}

static class ComponentClass<T> where T : Component
{
    public static readonly ComponentClass Value = ComponentClass.Of(typeof(T));
}
