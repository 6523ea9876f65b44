/*
 * Describes how a type without saved fields of its own appears in a save, and does so for vectors,
 * rotations, rectangles and enums. The base class for numbers converts between floats and boxed
 * members, so that a subclass gives only its names and two conversions. Values meet their names by
 * position alone, so names, Take and Build must keep one order.
 */
namespace WrackleGame;

/// <summary>Speaks in a save for a type that isn't a record: names its members, takes them and builds it from them.</summary>
interface ISerializationSurrogate
{
    Type Type { get; }
    (string Name, Type Type)[] Members { get; }
    /// <summary>
    /// Must return one value for each entry of Members, as GraphWriter pairs the two by index.
    /// </summary>
    object?[] Take(object value);
    object Build(object?[] members);
}

/// <summary>For a type that is a few numbers.</summary>
abstract class NumbersSerializationSurrogate<T>(params string[] names) : ISerializationSurrogate where T : struct
{
    public Type Type => typeof(T);
    public (string Name, Type Type)[] Members { get; } = [.. names.Select(name => (name, typeof(float)))];

    public object?[] Take(object value) => Array.ConvertAll(Take((T)value), number => (object?)number);
    /// <summary>
    /// Each member must be a boxed float: null or a number of another type throws here.
    /// </summary>
    public object Build(object?[] members) => Build(Array.ConvertAll(members, number => (float)number!));

    protected abstract float[] Take(T value);
    protected abstract T Build(float[] numbers);
}

sealed class Vector2SerializationSurrogate() : NumbersSerializationSurrogate<Vector2>("x", "y")
{
    protected override float[] Take(Vector2 vector) => [vector.X, vector.Y];
    protected override Vector2 Build(float[] numbers) => new(numbers);
}

sealed class Vector3SerializationSurrogate() : NumbersSerializationSurrogate<Vector3>("x", "y", "z")
{
    protected override float[] Take(Vector3 vector) => [vector.X, vector.Y, vector.Z];
    protected override Vector3 Build(float[] numbers) => new(numbers);
}

sealed class QuaternionSerializationSurrogate() : NumbersSerializationSurrogate<Quaternion>("w", "x", "y", "z")
{
    protected override float[] Take(Quaternion turn) => [turn.W, turn.X, turn.Y, turn.Z];
    /// <summary>
    /// The save puts w first but the constructor takes it last, hence 1, 2, 3, 0. No rotation is
    /// stored as 1, 0, 0, 0.
    /// </summary>
    protected override Quaternion Build(float[] numbers) => new(numbers[1], numbers[2], numbers[3], numbers[0]);
}

sealed class RectSerializationSurrogate() : NumbersSerializationSurrogate<Rect>("x", "y", "w", "h")
{
    protected override float[] Take(Rect area) => [area.X, area.Y, area.Width, area.Height];
    protected override Rect Build(float[] numbers) => new(numbers[0], numbers[1], numbers[2], numbers[3]);
}

sealed class EnumSerializationSurrogate(Type type) : ISerializationSurrogate
{
    readonly Type _number = type.GetEnumUnderlyingType();

    public Type Type => type;
    /// <summary>
    /// The runtime's own name for the field that holds an enum's number.
    /// </summary>
    public (string Name, Type Type)[] Members { get; } = [("value__", type.GetEnumUnderlyingType())];
    /// <summary>
    /// The writer knows no enums among its primitives, so the value must become its plain
    /// underlying number first.
    /// </summary>
    public object?[] Take(object value) => [Convert.ChangeType(value, _number)];
    /// <summary>
    /// A number without a named constant is accepted too.
    /// </summary>
    public object Build(object?[] members) => Enum.ToObject(type, members[0]!);
}
