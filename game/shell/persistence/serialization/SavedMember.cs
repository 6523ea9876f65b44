using System.Reflection;

namespace WrackleGame;

enum SavedKind { Primitive, Text, Inline, Object }

/// <summary>One member of a <see cref="SavedClass"/>.</summary>
sealed class SavedMember(string name, Type type, FieldInfo? field = null)
{
    readonly Lazy<bool> _canBeAbsent = new(() => type != typeof(string) || field is null
        || new NullabilityInfoContext().Create(field).WriteState != NullabilityState.NotNull);

    public string Name { get; } = name;
    public Type Type { get; } = type;

    /// <summary>In place of none: the game takes for granted that a text is there which its class can't be without.</summary>
    public object? Absent => _canBeAbsent.Value ? null : "";

    public PrimitiveCode Primitive { get; } = PrimitiveCodes.Of(type);

    public SavedKind Kind { get; } =
        PrimitiveCodes.Of(type) != PrimitiveCode.None ? SavedKind.Primitive
        : type == typeof(string) ? SavedKind.Text
        : type.IsValueType ? SavedKind.Inline
        : SavedKind.Object;
}
