namespace WrackleGame;

enum SavedKind { Primitive, Text, Inline, Object }

/// <summary>One member of a <see cref="SavedClass"/>.</summary>
sealed class SavedMember(string name, Type type)
{
    public string Name { get; } = name;
    public Type Type { get; } = type;
    public PrimitiveCode Primitive { get; } = PrimitiveCodes.Of(type);

    public SavedKind Kind { get; } =
        PrimitiveCodes.Of(type) != PrimitiveCode.None ? SavedKind.Primitive
        : type == typeof(string) ? SavedKind.Text
        : type.IsValueType ? SavedKind.Inline
        : SavedKind.Object;
}
