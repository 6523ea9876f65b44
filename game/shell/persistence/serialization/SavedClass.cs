using System.Reflection;
using System.Runtime.CompilerServices;

namespace WrackleGame;

/// <summary>How the objects of one class lie in a save: a short name and named members in a fixed order.</summary>
sealed class SavedClass
{
    readonly FieldInfo[] _fields = [];
    readonly ISerializationSurrogate? _surrogate;
    readonly bool _startsFromConstructor;

    public SavedClass(string name, Type type, ISerializationSurrogate surrogate)
    {
        Name = name;
        Type = type;
        IsInPlace = type.IsValueType;
        _surrogate = surrogate;
        Members = [.. surrogate.Members.Select(member => new SavedMember(member.Name, member.Type))];
    }

    public SavedClass(string name, Type type)
    {
        Name = name;
        Type = type;
        IsInPlace = type.IsValueType || type.IsDefined(typeof(WrittenInPlaceAttribute), inherit: false);
        _fields = [.. SavedFields(type)];
        _startsFromConstructor = type.IsDefined(typeof(DefaultsFromConstructorAttribute), inherit: false);
        Members = [.. _fields.Select(field => new SavedMember(MemberName(field, type), field.FieldType, field))];
    }

    public string Name { get; }
    public Type Type { get; }
    public SavedMember[] Members { get; }

    /// <summary>Written within its owner: values, and records that nobody else can hold.</summary>
    public bool IsInPlace { get; }

    /// <summary>Built from all its members at once, unlike a record, which is made first and filled later.</summary>
    public bool HasSurrogate => _surrogate != null;

    public object?[]? TakeAll(object owner) => _surrogate?.Take(owner);
    public object? Take(object owner, int member) => _fields[member].GetValue(owner);
    public void Fill(object owner, int member, object? value) =>
        _fields[member].SetValue(owner, value ?? Members[member].Absent);
    public object Build(object?[] members) => _surrogate!.Build(members);

    // Constructors of records capture the running game, so a read must not call them.
    public object CreateEmpty() => _startsFromConstructor
        ? Activator.CreateInstance(Type, nonPublic: true)!
        : RuntimeHelpers.GetUninitializedObject(Type);

    /// <summary>The class's own fields in the order of their declaration, then those of its bases.</summary>
    public static IEnumerable<FieldInfo> SavedFields(Type type)
    {
        const BindingFlags declared =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var owner = type; owner != null && owner != typeof(object) && owner != typeof(ValueType); owner = owner.BaseType)
            foreach (var field in owner.GetFields(declared).OrderBy(field => field.MetadataToken))
                if (!field.IsDefined(typeof(NonSerializedAttribute)))
                    yield return field;
    }

    static string MemberName(FieldInfo field, Type type)
    {
        var name = field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
        var owner = field.DeclaringType!;
        return owner == type ? name : $"{owner.Name.Split('`')[0]}+{name}";
    }
}

/// <summary>
/// A read starts from the class's parameterless constructor, so that members which an older save lacks
/// keep their first values. Not for records whose constructor captures the running game.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
sealed class DefaultsFromConstructorAttribute : Attribute;

/// <summary>
/// A small record that belongs to its holder alone: it is written within him, which is cheaper than sharing it.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
sealed class WrittenInPlaceAttribute : Attribute;
