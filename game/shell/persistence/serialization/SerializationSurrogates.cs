namespace WrackleGame;

/// <summary>Speaks in a save for a type that isn't a record: names its members, takes them and builds it from them.</summary>
interface ISerializationSurrogate
{
    Type Type { get; }
    (string Name, Type Type)[] Members { get; }
    object?[] Take(object value);
    object Build(object?[] members);
}

sealed class Vector2SerializationSurrogate : ISerializationSurrogate
{
    public Type Type => typeof(Vector2);
    public (string Name, Type Type)[] Members { get; } = [("x", typeof(float)), ("y", typeof(float))];
    public object?[] Take(object value) => value is Vector2 vector ? [vector.X, vector.Y] : [];
    public object Build(object?[] members) => new Vector2((float)members[0]!, (float)members[1]!);
}

sealed class Vector3SerializationSurrogate : ISerializationSurrogate
{
    public Type Type => typeof(Vector3);
    public (string Name, Type Type)[] Members { get; } = [("x", typeof(float)), ("y", typeof(float)), ("z", typeof(float))];
    public object?[] Take(object value) => value is Vector3 vector ? [vector.X, vector.Y, vector.Z] : [];
    public object Build(object?[] members) => new Vector3((float)members[0]!, (float)members[1]!, (float)members[2]!);
}

sealed class QuaternionSerializationSurrogate : ISerializationSurrogate
{
    public Type Type => typeof(Quaternion);

    public (string Name, Type Type)[] Members { get; } =
        [("w", typeof(float)), ("x", typeof(float)), ("y", typeof(float)), ("z", typeof(float))];

    public object?[] Take(object value) => value is Quaternion turn ? [turn.W, turn.X, turn.Y, turn.Z] : [];

    public object Build(object?[] members) =>
        new Quaternion((float)members[1]!, (float)members[2]!, (float)members[3]!, (float)members[0]!);
}

sealed class RectSerializationSurrogate : ISerializationSurrogate
{
    public Type Type => typeof(Rect);

    public (string Name, Type Type)[] Members { get; } =
        [("x", typeof(float)), ("y", typeof(float)), ("w", typeof(float)), ("h", typeof(float))];

    public object?[] Take(object value) => value is Rect area ? [area.X, area.Y, area.Width, area.Height] : [];

    public object Build(object?[] members) =>
        new Rect((float)members[0]!, (float)members[1]!, (float)members[2]!, (float)members[3]!);
}

sealed class EnumSerializationSurrogate(Type type) : ISerializationSurrogate
{
    readonly Type _number = type.GetEnumUnderlyingType();

    public Type Type => type;
    public (string Name, Type Type)[] Members { get; } = [("value__", type.GetEnumUnderlyingType())];
    public object?[] Take(object value) => [Convert.ChangeType(value, _number)];
    public object Build(object?[] members) => Enum.ToObject(type, members[0]!);
}
