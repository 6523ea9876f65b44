/*
 * Copies the authored fields of one object into another of the same class. FieldCopier.For builds
 * an expression with one assignment for each field, which its callers compile and keep. A field
 * whose declared type is shared is assigned as it stands; any other goes through ValueCopier for
 * that type, which copies containers item by item and hands single objects to ObjectCopier. That
 * one looks at the class of the actual object and runs the same kind of compiled copier on it, so
 * nested objects are copied in depth. References to living things lead to their CopyInProgress
 * where there is one, so twins must be known before fields are copied.
 */
using System.Linq.Expressions;
using System.Reflection;

namespace Keel;

/// <summary>Says, once for each class, how its authored fields are copied.</summary>
static class FieldCopier
{
    /// <summary>
    /// DeclaredOnly, because AuthoredFields climbs the base classes itself: inherited fields would
    /// otherwise come twice, and private ones of a base class not at all.
    /// </summary>
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The fields that content fills, those of the base classes first.</summary>
    public static List<FieldInfo> AuthoredFields(Type type)
    {
        var fields = type.BaseType is { } parent && parent != typeof(object) ? AuthoredFields(parent) : [];
        fields.AddRange(type.GetFields(Own).Where(field => field.IsDefined(typeof(AuthoredAttribute))));
        return fields;
    }

    /// <summary>
    /// For a class with a shared field A and a list B, the result does copy.A = source.A, then
    /// copy.B = ValueCopier.Copy(source.B). Fields that aren't authored are left as they are in the
    /// target.
    /// </summary>
    public static Expression<Action<object, object>> For(Type type)
    {
        var from = Expression.Parameter(typeof(object));
        var to = Expression.Parameter(typeof(object));
        var source = Expression.Variable(type);
        var copy = Expression.Variable(type);
        // Of a struct the boxed value itself is written, not a copy of it.
        Expression target = type.IsValueType ? Expression.Unbox(to, type) : copy;
        var steps = new List<Expression>
        {
            Expression.Assign(source, Expression.Convert(from, type)),
            Expression.Assign(copy, Expression.Convert(to, type)),
        };
        foreach (var field in AuthoredFields(type))
        {
            Expression value = Expression.Field(source, field);
            // Decided by the declared type while the expression is built, so shared fields cost no
            // call later.
            if (!IsShared(field.FieldType))
            {
                var copier = typeof(ValueCopier<>).MakeGenericType(field.FieldType);
                value = Expression.Call(copier, nameof(ValueCopier<object>.Copy), null, value);
            }
            // The fields of a readonly record can be written only by reflection.
            steps.Add(field.IsInitOnly
                ? Expression.Call(Expression.Constant(field), nameof(FieldInfo.SetValue), null, to,
                    Expression.Convert(value, typeof(object)))
                : Expression.Assign(Expression.Field(target, field), value));
        }
        return Expression.Lambda<Action<object, object>>(Expression.Block([source, copy], steps), from, to);
    }

    /// <summary>Values that copy and original can have in common: plain values, texts, assets and finished data.</summary>
    public static bool IsShared(Type type)
    {
        if (type == typeof(string) || typeof(Asset).IsAssignableFrom(type)) return true;
        if (type.IsPrimitive || type.IsEnum) return true;
        // A struct without authored fields passes, since All is true of an empty list: a Vector3
        // is simply assigned.
        if (type.IsValueType) return AuthoredFields(type).All(field => IsShared(field.FieldType));
        // Containers can be changed in place, so each copy needs its own, even of shared items.
        // Behind an interface or object, only the actual value tells.
        if (type.IsInterface || type == typeof(object) || type.IsArray || IsList(type) || IsMap(type)) return false;
        // Not shared, because the reference may have to turn to a twin.
        if (typeof(IAlive).IsAssignableFrom(type)) return false;
        // An abstract class has no objects of its own, and its subclasses may have authored
        // fields, so the actual object must be asked.
        return AuthoredFields(type).Count == 0 && !type.IsAbstract;
    }

    public static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    public static bool IsMap(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>);
}

/// <summary>Copies one kind of value.</summary>
static class ValueCopier<T>
{
    static readonly Func<T, T> Copier = Choose();

    /// <summary>
    /// Null ends here; the copiers below can count on a value.
    /// </summary>
    public static T Copy(T value) => value is null ? value : Copier(value);

    static Func<T, T> Choose()
    {
        var type = typeof(T);
        // Needed although For asks the same: CopyMap passes its keys and items without asking.
        if (FieldCopier.IsShared(type)) return value => value;
        if (type.IsArray) return Make(nameof(CopyArray), type.GetElementType()!);
        if (FieldCopier.IsList(type)) return Make(nameof(CopyList), type.GetGenericArguments());
        if (FieldCopier.IsMap(type)) return Make(nameof(CopyMap), type.GetGenericArguments());
        return CopyObject;
    }

    static Func<T, T> Make(string method, params Type[] arguments) =>
        typeof(ValueCopier<T>).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(arguments).CreateDelegate<Func<T, T>>();

    static TItem[] CopyArray<TItem>(TItem[] items)
    {
        // Clone copies only the references or values; items that can't be shared are then replaced
        // one by one.
        var copy = (TItem[])items.Clone();
        if (!FieldCopier.IsShared(typeof(TItem)))
            for (var i = 0; i < copy.Length; i++) copy[i] = ValueCopier<TItem>.Copy(copy[i]);
        return copy;
    }

    static List<TItem> CopyList<TItem>(List<TItem> items)
    {
        var copy = new List<TItem>(items);
        if (!FieldCopier.IsShared(typeof(TItem)))
            for (var i = 0; i < copy.Count; i++) copy[i] = ValueCopier<TItem>.Copy(copy[i]);
        return copy;
    }

    static Dictionary<TKey, TItem> CopyMap<TKey, TItem>(Dictionary<TKey, TItem> items) where TKey : notnull
    {
        var copy = new Dictionary<TKey, TItem>(items.Count);
        // Keys are copied too, so a map keyed by components finds their twins.
        foreach (var (key, item) in items) copy[ValueCopier<TKey>.Copy(key)] = ValueCopier<TItem>.Copy(item);
        return copy;
    }

    /// <summary>
    /// A living thing or Transform without a twin lies outside what is being copied, and the copy
    /// refers to the same one.
    /// </summary>
    static T CopyObject(T value) => value switch
    {
        Living living => living.CopyInProgress is T twin ? twin : value,
        Transform place => place.SceneObject.CopyInProgress is SceneObject twin ? (T)(object)twin.Transform : value,
        Asset => value,
        _ => (T)ObjectCopier.Copy(value!),
    };
}

/// <summary>Assets, and the small objects that belong to a component or asset; lists of them may mix kinds.</summary>
static class ObjectCopier
{
    sealed record Kind(bool IsShared, Action<object, object> CopyFields);

    /// <summary>
    /// Has no lock. FieldCopier.For, which ComponentClass also runs on a worker, doesn't touch it.
    /// </summary>
    static readonly Dictionary<Type, Kind> Known = [];

    public static object Copy(object value)
    {
        if (KindOf(value).IsShared) return value;
        // Needs a constructor without parameters, which may be private. Copies aren't remembered:
        // an object that two fields refer to becomes two objects.
        var copy = Activator.CreateInstance(value.GetType(), nonPublic: true)!;
        CopyFields(value, copy);
        return copy;
    }

    public static void CopyFields(object from, object to) => KindOf(from).CopyFields(from, to);

    static Kind KindOf(object value)
    {
        var type = value.GetType();
        if (!Known.TryGetValue(type, out var kind))
            Known[type] = kind = new(FieldCopier.IsShared(type), FieldCopier.For(type).Compile());
        return kind;
    }
}
