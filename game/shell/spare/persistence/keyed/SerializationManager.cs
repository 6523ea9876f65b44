/*
 * Writes a sample object to bytes, reads them into a second object and logs what arrived.
 * SerializableClass and SerializableSubclass each pair InternalSerialize with InternalDeserialize
 * under the same text keys, so a key changed in one must change in the other. Nested objects go
 * through WriteSerializable and ReadSerializable under keys of their own.
 */
namespace WrackleGame;

/// <summary>Shows the keyed serializer at work: writes a sample, reads it back and logs it.</summary>
public sealed class SerializationManager : Component
{
    protected override void OnStarted()
    {
        // Both classes are registered before anything is read, so that the factory knows their
        // markers by then.
        SerializableFactory.RegisterInstantiator<SerializableClass>();
        SerializableFactory.RegisterInstantiator<SerializableSubclass>();
        var bytes = new Serializer(new SerializableClass(254, true, "Hello Serialization", 32, 3.14f)).Serialize();
        if (new Deserializer<SerializableClass>().Deserialize(bytes) is not { } read) return;
        Log.Info($"Byte: {read.Byte}");
        Log.Info($"Bool: {read.Bool}");
        Log.Info($"String: {read.String}");
        Log.Info($"Int: {read.Int}");
        Log.Info($"Float: {read.Float}");
        Log.Info(read.Subclass1?.String ?? "");
        Log.Info(read.Subclass2?.String ?? "");
    }
}

public sealed class SerializableClass : SerializableBase
{
    /// <summary>
    /// The new() constraints of SerializableFactory and Deserializer need this constructor; the
    /// values come later, through InternalDeserialize.
    /// </summary>
    public SerializableClass() { }

    public SerializableClass(byte byteValue, bool boolValue, string text, int intValue, float floatValue)
    {
        Byte = byteValue;
        Bool = boolValue;
        String = text;
        Int = intValue;
        Float = floatValue;
        Subclass1 = new() { String = "Hello Subclass!" };
        Subclass2 = new() { String = "Bye Subclass!" };
    }

    public byte Byte { get; private set; }
    public bool Bool { get; private set; }
    public int Int { get; private set; }
    public float Float { get; private set; }
    public string? String { get; private set; }
    public SerializableSubclass? Subclass1 { get; private set; }
    public SerializableSubclass? Subclass2 { get; private set; }

    public override SerializationMarkers Marker => SerializationMarkers.SerializableClass;

    protected override void InternalSerialize()
    {
        WriteByte("byte", Byte);
        WriteBool("bool", Bool);
        // Null is written as empty text, so the bytes don't tell a missing String from an empty
        // one.
        WriteString("string", String ?? "");
        WriteInt("int", Int);
        WriteFloat("float", Float);
        // A missing subclass is written as a new one, whose null String in turn becomes empty
        // text.
        WriteSerializable("sc1", Subclass1 ?? new());
        WriteSerializable("sc2", Subclass2 ?? new());
    }

    protected override void InternalDeserialize()
    {
        Byte = ReadByte("byte", 0);
        Bool = ReadBool("bool", false);
        String = ReadString("string", null);
        Int = ReadInt("int", 0);
        Float = ReadFloat("float", 0);
        // Takes the type from the type argument here, so it has to match what InternalSerialize
        // wrote under this key.
        Subclass1 = ReadSerializable<SerializableSubclass>("sc1");
        Subclass2 = ReadSerializable<SerializableSubclass>("sc2");
    }
}

public sealed class SerializableSubclass : SerializableBase
{
    public string? String { get; set; }

    public override SerializationMarkers Marker => SerializationMarkers.SerializableSubclass;

    protected override void InternalSerialize() => WriteString("string", String ?? "");

    protected override void InternalDeserialize() => String = ReadString("string", null);
}
