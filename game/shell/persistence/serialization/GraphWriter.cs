/*
 * Turns a graph of objects into a stream of records: a header, the library's name, the objects one
 * after another and an end mark. IdOf hands out an id at the first meeting and queues the object,
 * and Write empties that queue through WriteObject, which may queue more. Texts, primitives and
 * in-place values don't wait but are written inside their owner. All ids come from one counter,
 * and the tables of known objects, texts and classes last as long as the writer, so each graph
 * needs a writer of its own.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace WrackleGame;

/// <summary>
/// Writes one object with everything it refers to as an [MS-NRBF] stream. An object is written as a reference
/// where it is used and queued to follow later, so that long chains of objects need no deep stack.
/// </summary>
sealed class GraphWriter(SaveTypeBinder types, Stream stream)
{
    readonly BinaryWriter _out = new(stream, Encoding.UTF8, leaveOpen: true);
    /// <summary>
    /// Compared by reference, so two equal records stay two objects, while one record held twice is
    /// written once.
    /// </summary>
    readonly Dictionary<object, int> _objectIds = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// Compared by content, unlike objects: equal texts share one id even when they are separate
    /// strings.
    /// </summary>
    readonly Dictionary<string, int> _textIds = [];
    /// <summary>
    /// For each class, the id of the object whose record carried the full list of members. Later
    /// objects of the class point to it instead of repeating the list.
    /// </summary>
    readonly Dictionary<SavedClass, int> _classIds = [];
    readonly Queue<object> _waiting = [];
    int _libraryId;
    int _lastId;

    public void Write(object root)
    {
        WriteCode(RecordCode.Header);
        // This queues the root as well, giving it id 1. Without it the loop below would find
        // nothing to write.
        _out.Write(IdOf(root));
        // The header's own id, followed by the format's major version 1 and minor version 0.
        _out.Write(-1);
        _out.Write(1);
        _out.Write(0);

        _libraryId = ++_lastId;
        WriteCode(RecordCode.Library);
        _out.Write(_libraryId);
        _out.Write(SaveTypeBinder.Library);

        while (_waiting.TryDequeue(out var next))
            WriteObject(next, _objectIds[next]);
        WriteCode(RecordCode.End);
        _out.Flush();
    }

    int IdOf(object target)
    {
        // The reference points into the table's own entry, so assigning the id below stores it.
        // Nothing may be added to the table in between, as that could move the entry.
        ref var id = ref CollectionsMarshal.GetValueRefOrAddDefault(_objectIds, target, out var known);
        if (known) return id;
        id = ++_lastId;
        _waiting.Enqueue(target);
        return id;
    }

    void WriteObject(object target, int id)
    {
        if (target is Array array) WriteArray(array, id);
        else WriteClass(target, id, types.Find(target.GetType()));
    }

    void WriteClass(object target, int id, SavedClass saved)
    {
        // This must come before the members are taken, or the save would hold the values from
        // before the call.
        if (target is IBeforeSaved record) record.OnBeforeSaved();
        if (_classIds.TryGetValue(saved, out var firstId))
        {
            WriteCode(RecordCode.ClassWithId);
            _out.Write(id);
            _out.Write(firstId);
        }
        else
        {
            // Noted before the members are written, since an in-place member may be of the same
            // class and must find it.
            _classIds[saved] = id;
            WriteClassHead(saved, id);
        }

        // Null for a class without a surrogate, whose fields are then read one at a time.
        var all = saved.TakeAll(target);
        for (var i = 0; i < saved.Members.Length; i++)
            WriteMember(saved.Members[i], all != null ? all[i] : saved.Take(target, i));
    }

    /// <summary>
    /// The format fixes this order: names, a kind for each member, type codes for the primitive
    /// ones only, then the library. For a Vector2 that is "x" and "y", the kinds 0 and 0, and the
    /// codes 11 and 11.
    /// </summary>
    void WriteClassHead(SavedClass saved, int id)
    {
        WriteCode(RecordCode.ClassWithMembersAndTypes);
        _out.Write(id);
        _out.Write(saved.Name);
        _out.Write(saved.Members.Length);
        foreach (var member in saved.Members) _out.Write(member.Name);
        foreach (var member in saved.Members)
            _out.Write((byte)(member.Kind switch
            {
                SavedKind.Primitive => MemberCode.Primitive,
                SavedKind.Text => MemberCode.Text,
                _ => MemberCode.Object,
            }));
        foreach (var member in saved.Members)
            if (member.Kind == SavedKind.Primitive)
                _out.Write((byte)member.Primitive);
        _out.Write(_libraryId);
    }

    void WriteMember(SavedMember member, object? value)
    {
        // The class head has already told a primitive's type, so only its bare value follows.
        // Other members bring a record of their own.
        if (member.Kind == SavedKind.Primitive) WritePrimitive(value!);
        else WriteValue(value);
    }

    /// <summary>
    /// Serves values whose exact type the reader can't know beforehand. An int? that holds 5
    /// becomes record code 8, type code 8 and the four bytes of 5; an empty one becomes a Null
    /// record.
    /// </summary>
    void WriteValue(object? value)
    {
        if (value == null) WriteCode(RecordCode.Null);
        else if (value is string text) WriteText(text);
        else if (value is Array) WriteReference(IdOf(value));
        else if (value is ValueType && PrimitiveCodes.Of(value.GetType()) is var primitive and not PrimitiveCode.None)
        {
            WriteCode(RecordCode.Primitive);
            _out.Write((byte)primitive);
            WritePrimitive(value);
        }
        else if (types.Find(value.GetType()) is { IsInPlace: true } saved) WriteClass(value, ++_lastId, saved);
        else WriteReference(IdOf(value));
    }

    void WriteText(string text)
    {
        ref var id = ref CollectionsMarshal.GetValueRefOrAddDefault(_textIds, text, out var known);
        if (known)
        {
            WriteReference(id);
            return;
        }
        id = ++_lastId;
        WriteCode(RecordCode.Text);
        _out.Write(id);
        _out.Write(text);
    }

    void WriteArray(Array array, int id)
    {
        var element = array.GetType().GetElementType()!;
        if (array.Rank != 1) throw new NotSupportedException($"A save holds no array of rank {array.Rank}");
        // Enums in an array go out as plain numbers without a record each. GraphReader copies them
        // back into an array of the enum.
        if (element.IsEnum) element = element.GetEnumUnderlyingType();
        var primitive = PrimitiveCodes.Of(element);

        WriteCode(primitive != PrimitiveCode.None ? RecordCode.PrimitiveArray
            : element == typeof(string) ? RecordCode.TextArray
            : RecordCode.ObjectArray);
        _out.Write(id);
        _out.Write(array.Length);
        if (primitive == PrimitiveCode.None)
        {
            foreach (var value in array) WriteValue(value);
            return;
        }
        _out.Write((byte)primitive);
        // Numbers and flags lie in memory as the format wants them on a little-endian machine, so
        // they go out as one block. Chars are encoded as UTF-8, and decimals, spans and dates have
        // forms of their own, so those go singly.
        if (element.IsPrimitive && element != typeof(char))
            _out.Write(BytesOf(array));
        else
            foreach (var value in array) WritePrimitive(value);
    }

    /// <summary>
    /// A view of the array's own memory without a copy. Its length counts bytes: 3 floats give 12.
    /// </summary>
    static ReadOnlySpan<byte> BytesOf(Array array) =>
        MemoryMarshal.CreateReadOnlySpan(ref MemoryMarshal.GetArrayDataReference(array), Buffer.ByteLength(array));

    void WritePrimitive(object value)
    {
        switch (value)
        {
            case int number: _out.Write(number); break;
            case float number: _out.Write(number); break;
            case bool flag: _out.Write(flag); break;
            case byte number: _out.Write(number); break;
            case sbyte number: _out.Write(number); break;
            case short number: _out.Write(number); break;
            case ushort number: _out.Write(number); break;
            case uint number: _out.Write(number); break;
            case long number: _out.Write(number); break;
            case ulong number: _out.Write(number); break;
            case double number: _out.Write(number); break;
            case char letter: _out.Write(letter); break;
            // The format holds a decimal as text, and the invariant culture keeps its point the
            // same on every machine.
            case decimal number: _out.Write(number.ToString(System.Globalization.CultureInfo.InvariantCulture)); break;
            case TimeSpan span: _out.Write(span.Ticks); break;
            // Ticks fit into the lower 62 bits, and the kind takes the two above: Utc, which is 1,
            // sets bit 62.
            case DateTime date: _out.Write(date.Ticks | (long)date.Kind << 62); break;
            default: throw new NotSupportedException($"{value.GetType()} is no primitive");
        }
    }

    void WriteReference(int id)
    {
        WriteCode(RecordCode.Reference);
        _out.Write(id);
    }

    void WriteCode(RecordCode code) => _out.Write((byte)code);
}

/// <summary>A record that fills in a value at the last moment, on the thread that writes it.</summary>
interface IBeforeSaved
{
    void OnBeforeSaved();
}
