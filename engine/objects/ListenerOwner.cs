using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Keel;

/// <summary>Finds the object that a listener belongs to: the one whose method it is, or whose code made the lambda.</summary>
static class ListenerOwner
{
    /// <summary>By class, the fields through which a closure reaches its "this". It depends on nothing but the code.</summary>
    static readonly ConcurrentDictionary<Type, FieldInfo[]> Paths = new();

    /// <summary>None for a lambda that uses nothing of an object that can be destroyed.</summary>
    public static IAlive? Of(Delegate listener)
    {
        var target = listener.Target;
        if (target is null or IAlive) return (IAlive?)target;
        foreach (var field in Paths.GetOrAdd(target.GetType(), PathToThis))
            target = target is null ? null : field.GetValue(target);
        return target as IAlive;
    }

    // The compiler keeps captured locals in a class of its own, with a field for "this" or one for the closure around it.
    static FieldInfo[] PathToThis(Type closure)
    {
        if (!closure.IsDefined(typeof(CompilerGeneratedAttribute))) return [];
        var fields = closure.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        if (Array.Find(fields, field => field.Name == "<>4__this") is { } self) return [self];
        return Array.Find(fields, field => field.Name.Contains("<>8__locals", StringComparison.Ordinal)) is { } outer
            ? [outer, .. PathToThis(outer.FieldType)]
            : [];
    }
}
