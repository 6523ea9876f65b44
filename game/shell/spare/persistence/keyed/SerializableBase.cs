/*
 * Gives derived classes a keyed binary format for their fields. Serialize writes the object's
 * marker, then the entries that InternalSerialize adds through the Write methods, then an end
 * marker. Deserialize first reads all entries into dictionaries sorted by kind, and then
 * InternalDeserialize fetches them through the Read methods. That is why order doesn't matter, and
 * why a missing key is logged and doesn't shift what follows. Nested objects repeat the same
 * pattern inside their owner's entry.
 */
using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The byte in front of each value, saying what follows.</summary>
public enum SerializationMarkers : byte
{
    /// <summary>
    /// These numbers stand in the saved bytes, so changing one makes existing data unreadable.
    /// </summary>
    Key = 1,
    Byte = 8,
    Boolean = 9,
    Integer = 10,
    Float = 11,
    String = 12,
    SerializableClass = 16,
    SerializableSubclass = 17,
    SerializableEnd = 255,
}

/// <summary>An object that writes its values under keys and takes them back by key, whatever order they come in.</summary>
public abstract class SerializableBase
{
    /// <summary>
    /// Set just while Serialize runs; the Write methods need it, so call them from
    /// InternalSerialize.
    /// </summary>
    BinaryWriter? _writer;
    /// <summary>
    /// Raw bytes of bytes, booleans, integers and floats alike. Their marker isn't kept, so a value
    /// must be read with the type it was written with: ReadInt on a float would give its bit
    /// pattern.
    /// </summary>
    Dictionary<string, byte[]>? _deserializedValueTypes;
    Dictionary<string, string>? _deserializedStrings;
    Dictionary<string, SerializableBase>? _deserializedSerializables;

    public abstract SerializationMarkers Marker { get; }

    protected abstract void InternalSerialize();

    protected abstract void InternalDeserialize();

    public void Serialize(BinaryWriter writer)
    {
        _writer = writer;
        writer.Write((byte)Marker);
        InternalSerialize();
        writer.Write((byte)SerializationMarkers.SerializableEnd);
        _writer = null;
    }

    protected void WriteByte(string key, byte value) => WriteKey(key, SerializationMarkers.Byte).Write(value);

    protected void WriteBool(string key, bool value) => WriteKey(key, SerializationMarkers.Boolean).Write(value);

    protected void WriteInt(string key, int value) => WriteKey(key, SerializationMarkers.Integer).Write(value);

    protected void WriteFloat(string key, float value) => WriteKey(key, SerializationMarkers.Float).Write(value);

    protected void WriteString(string key, string value) => WriteKey(key, SerializationMarkers.String).Write(value);

    /// <summary>
    /// No marker is written here, because the nested object's Serialize begins with its own.
    /// </summary>
    protected void WriteSerializable(string key, SerializableBase value) => value.Serialize(WriteKey(key));

    /// <summary>
    /// With a UTF-8 writer, WriteInt("hp", 5) gives 1 for the key, 2 and the two letters, 10 for
    /// the integer, then 5 0 0 0: nine bytes.
    /// </summary>
    BinaryWriter WriteKey(string key, SerializationMarkers value)
    {
        var writer = WriteKey(key);
        writer.Write((byte)value);
        return writer;
    }

    BinaryWriter WriteKey(string key)
    {
        _writer!.Write((byte)SerializationMarkers.Key);
        _writer.Write(key);
        return _writer;
    }

    /// <summary>The marker of a nested object was read by its owner.</summary>
    public void Deserialize(BinaryReader reader, bool isRoot)
    {
        // A root has no owner to read its marker, so it does that itself. On a wrong one it stops
        // before InternalDeserialize, and the object keeps the values it had.
        if (isRoot && ReadMarker(reader) != SerializationMarkers.SerializableClass)
        {
            Log.Error("The root object for the serialization should always extend SerializableBase!");
            return;
        }
        var marker = ReadMarker(reader);
        for (; marker == SerializationMarkers.Key; marker = ReadMarker(reader)) ReadEntry(reader);
        // A wrong ending is logged, but the entries read so far are still handed to
        // InternalDeserialize.
        if (marker != SerializationMarkers.SerializableEnd)
            Log.Error(
                $"{GetType().Name} has finished serialization with marker '{marker}' instead of the 'SerializableEnd' marker!");
        InternalDeserialize();
    }

    void ReadEntry(BinaryReader reader)
    {
        // A key that comes twice within one kind makes Dictionary.Add throw.
        var key = reader.ReadString();
        var marker = ReadMarker(reader);
        switch (marker)
        {
            case SerializationMarkers.Key or SerializationMarkers.SerializableEnd:
                Log.Error($"Unexpected marker '{marker}' encountered during deserialization!");
                break;
            case SerializationMarkers.Byte or SerializationMarkers.Boolean:
                DeserializeValueType(reader, key, 1);
                break;
            case SerializationMarkers.Integer or SerializationMarkers.Float:
                DeserializeValueType(reader, key, 4);
                break;
            case SerializationMarkers.String:
                (_deserializedStrings ??= []).Add(key, reader.ReadString());
                break;
            default:
                // The marker decides which class is created. An unknown one has to throw, as the
                // entry carries no length by which to skip it.
                var nested = SerializableFactory.ReturnInstance(marker)
                    ?? throw new InvalidDataException($"Nothing can read what follows marker '{marker}'");
                nested.Deserialize(reader, isRoot: false);
                (_deserializedSerializables ??= []).Add(key, nested);
                break;
        }
    }

    void DeserializeValueType(BinaryReader reader, string key, int count)
    {
        var bytes = reader.ReadBytes(count);
        // At the end of the stream ReadBytes returns fewer bytes without complaint; unchecked, the
        // fault would surface later, when the value is decoded.
        if (bytes.Length < count) throw new EndOfStreamException();
        (_deserializedValueTypes ??= []).Add(key, bytes);
    }

    static SerializationMarkers ReadMarker(BinaryReader reader) => (SerializationMarkers)reader.ReadByte();

    protected byte ReadByte(string key, byte fallback) => TryReturnDeserializedBytes(key, out var bytes) ? bytes[0] : fallback;

    protected bool ReadBool(string key, bool fallback) =>
        TryReturnDeserializedBytes(key, out var bytes) ? bytes[0] != 0 : fallback;

    /// <summary>
    /// BinaryWriter writes numbers with the low byte first, so they are decoded that way on any
    /// machine.
    /// </summary>
    protected int ReadInt(string key, int fallback) =>
        TryReturnDeserializedBytes(key, out var bytes) ? BinaryPrimitives.ReadInt32LittleEndian(bytes) : fallback;

    protected float ReadFloat(string key, float fallback) =>
        TryReturnDeserializedBytes(key, out var bytes) ? BinaryPrimitives.ReadSingleLittleEndian(bytes) : fallback;

    bool TryReturnDeserializedBytes(string key, [NotNullWhen(true)] out byte[]? bytes) =>
        TryFind(_deserializedValueTypes, key, "value type", out bytes);

    protected string? ReadString(string key, string? fallback)
    {
        if (TryFind(_deserializedStrings, key, "string", out var text)) return text;
        return _deserializedStrings is null ? null : fallback;
    }

    protected T? ReadSerializable<T>(string key) where T : SerializableBase
    {
        if (!TryFind(_deserializedSerializables, key, "serializable", out var found)) return null;
        // The object was created from its marker, not from T, so the type is checked here; a
        // mismatch is logged and gives null.
        if (found is T match) return match;
        Log.Error($"Serializable type mismatch between {typeof(T).Name} and {found.GetType().Name}");
        return null;
    }

    static bool TryFind<T>(Dictionary<string, T>? values, string key, string kind, [NotNullWhen(true)] out T? value)
        where T : class
    {
        value = null;
        // Tells apart an object that had no entry of this kind from one that lacks just this key.
        // Both are logged and return false.
        if (values is null) Log.Error($"No {kind}s were deserialized!");
        else if (!values.TryGetValue(key, out value)) Log.Error($"No {kind} was found for key: {key}!");
        return value is not null;
    }
}
