using System.Formats.Nrbf;
using System.Runtime.CompilerServices;

namespace WrackleGame;

/// <summary>
/// Builds objects from an [MS-NRBF] stream, of the admitted types only and never larger than the stream pays for.
/// Records are made where they are first met and filled from a queue, so that no stream can exhaust the stack.
/// </summary>
sealed class GraphReader(SaveTypeBinder types)
{
    const int DeepestValue = 32;

    /// <summary>Of an array for each byte of the stream: an honest one needs no more even when it is empty.</summary>
    const int MostBytesPerByte = 8;

    readonly Dictionary<SerializationRecord, object> _built = new(ReferenceEqualityComparer.Instance);
    readonly Dictionary<object, SavedClass> _classes = new(ReferenceEqualityComparer.Instance);
    readonly Queue<(ClassRecord Record, SavedClass Class, object Target)> _unfilled = [];
    long _bytesLeft;
    int _depth;

    public object Read(Stream stream)
    {
        _bytesLeft = stream.Length * MostBytesPerByte;
        var root = ValueOf(NrbfDecoder.Decode(stream, leaveOpen: true), typeof(object))!;
        while (_unfilled.TryDequeue(out var next)) Fill(next.Record, next.Class, next.Target);
        return root;
    }

    void Fill(ClassRecord record, SavedClass saved, object target)
    {
        for (var i = 0; i < saved.Members.Length; i++)
        {
            var member = saved.Members[i];
            // A member that an older save lacks keeps its default.
            if (record.HasMember(member.Name))
                saved.Fill(target, i, ValueOf(record.GetRawValue(member.Name), member.Type));
        }
    }

    object? ValueOf(object? raw, Type type) => raw switch
    {
        ClassRecord record => ObjectOf(record),
        ArrayRecord record => ArrayOf(record, type),
        // It would spread to whatever is computed from it.
        float number when !float.IsFinite(number) => 0f,
        _ => raw,
    };

    object ObjectOf(ClassRecord record)
    {
        var saved = ClassOf(record);
        if (!saved.IsInPlace && _built.TryGetValue(record, out var known)) return known;
        if (!saved.IsInPlace && !saved.HasSurrogate)
        {
            // It may refer back to itself.
            var target = _built[record] = saved.CreateEmpty();
            _unfilled.Enqueue((record, saved, target));
            return target;
        }

        // Values and collections are made whole. Honest ones never hold themselves.
        if (++_depth > DeepestValue) throw new NotSupportedException("A value holds itself");
        var built = saved.HasSurrogate ? saved.Build(MembersOf(record, saved)) : saved.CreateEmpty();
        if (!saved.HasSurrogate) Fill(record, saved, built);
        if (built is Quaternion turn) built = Rotation(turn);
        _depth--;
        if (!saved.IsInPlace) _built[record] = built;
        return built;
    }

    // Any other length scales what it turns: the whole sea would lie within the town's reach.
    static Quaternion Rotation(Quaternion saved) => saved == default ? Quaternion.Identity
        : MathF.Abs(saved.Length() - 1) < 0.1f ? saved : throw new NotSupportedException($"{saved} is no rotation");

    object?[] MembersOf(ClassRecord record, SavedClass saved) =>
        Array.ConvertAll(saved.Members, member => ValueOf(record.GetRawValue(member.Name), member.Type));

    SavedClass ClassOf(ClassRecord record)
    {
        // Records of one class share the object that holds their type's name.
        if (_classes.TryGetValue(record.TypeName, out var saved)) return saved;
        var assembly = record.TypeName.AssemblyName?.Name ?? "";
        return _classes[record.TypeName] = types.Find(types.BindToType(assembly, record.TypeName.FullName));
    }

    object ArrayOf(ArrayRecord record, Type type)
    {
        if (_built.TryGetValue(record, out var known)) return known;
        if (!type.IsSZArray || record.Rank != 1) throw new NotSupportedException($"An array was found in place of {type}");
        var element = type.GetElementType()!;
        _bytesLeft -= (long)record.Lengths[0] * RuntimeHelpers.SizeOf(element.TypeHandle);
        if (_bytesLeft < 0) throw new NotSupportedException("The save claims more than it holds");

        return _built[record] = record switch
        {
            SZArrayRecord<string> texts => texts.GetArray(),
            SZArrayRecord<SerializationRecord> records => ObjectsOf(records, element),
            _ => PrimitivesOf(record, element),
        };
    }

    Array ObjectsOf(SZArrayRecord<SerializationRecord> records, Type element)
    {
        var source = records.GetArray();
        var target = Array.CreateInstance(element, source.Length);
        for (var i = 0; i < source.Length; i++)
            if (ValueOf(source[i], element) is { } value)
                target.SetValue(value, i);
        return target;
    }

    static Array PrimitivesOf(ArrayRecord record, Type element)
    {
        if (!element.IsEnum) return record.GetArray(element.MakeArrayType());
        var numbers = record.GetArray(element.GetEnumUnderlyingType().MakeArrayType());
        var target = Array.CreateInstance(element, numbers.Length);
        Buffer.BlockCopy(numbers, 0, target, 0, Buffer.ByteLength(numbers));
        return target;
    }
}
