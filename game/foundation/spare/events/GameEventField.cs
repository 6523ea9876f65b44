/*
 * Stores a value of one of several types as an object, beside a tag that names its type. Each
 * public constructor fixes the tag to suit its argument, so the two agree. The typed getters test
 * the value itself and not the tag, and they never convert or throw.
 */
namespace WrackleGame;

/// <summary>A named value that an event carries. Asked for as another type than it has, it gives that type's nothing.</summary>
public sealed class GameEventField
{
    public enum FieldType { STRING, GUID, INT, FLOAT, BOOL, TIME }

    public GameEventField(string name, string value) : this(name, value, FieldType.STRING) { }

    public GameEventField(string name, int value) : this(name, value, FieldType.INT) { }

    public GameEventField(string name, float value) : this(name, value, FieldType.FLOAT) { }

    public GameEventField(string name, bool value) : this(name, value, FieldType.BOOL) { }

    public GameEventField(string name, DateTime value) : this(name, value, FieldType.TIME) { }

    GameEventField(string name, object value, FieldType type) => (Name, Value, Type) = (name, value, type);

    public string Name { get; }
    public object Value { get; }
    public FieldType Type { get; }

    public string? StringValue => Value as string;
    /// <summary>
    /// A boxed value matches its exact type only: a field made with 3 gives 3 here, but 0 as
    /// FloatValue and null as StringValue.
    /// </summary>
    public int IntValue => Value as int? ?? 0;
    public float FloatValue => Value as float? ?? 0;
    public bool BoolValue => Value is true;
    public DateTime TimeValue => Value as DateTime? ?? default;

    public override string ToString() => $"{Name}( {Type} )";
}
