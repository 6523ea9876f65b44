/*
 * Holds the byte codes that GraphWriter puts before records, members and primitive values; the
 * format fixes their numbers. PrimitiveCodes.Of finds a type's code, and its None sends the type
 * on to be treated as a text, array or class.
 */
namespace WrackleGame;

/// <summary>The record kinds of the [MS-NRBF] format that a save uses.</summary>
enum RecordCode : byte
{
    Header = 0,
    ClassWithId = 1,
    ClassWithMembersAndTypes = 5,
    Text = 6,
    Primitive = 8,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12,
    PrimitiveArray = 15,
    ObjectArray = 16,
    TextArray = 17,
}

/// <summary>How a class record announces a member's type.</summary>
enum MemberCode : byte { Primitive = 0, Text = 1, Object = 2 }

enum PrimitiveCode : byte
{
    None = 0,
    Boolean = 1,
    Byte = 2,
    Char = 3,
    Decimal = 5,
    Double = 6,
    Int16 = 7,
    Int32 = 8,
    Int64 = 9,
    SByte = 10,
    Single = 11,
    TimeSpan = 12,
    DateTime = 13,
    UInt16 = 14,
    UInt32 = 15,
    UInt64 = 16,
}

static class PrimitiveCodes
{
    public static PrimitiveCode Of(Type type)
    {
        // An enum shares the TypeCode of its number and would otherwise pass for an Int32 or the
        // like.
        if (type.IsEnum) return PrimitiveCode.None;
        // A TimeSpan's TypeCode is merely Object, so the names below wouldn't find it.
        if (type == typeof(TimeSpan)) return PrimitiveCode.TimeSpan;
        // Works by equal names in both enums: float gives "Single" and so 11, while "String" and
        // "Object" have no match and give None.
        return Enum.TryParse<PrimitiveCode>(Type.GetTypeCode(type).ToString(), out var code) ? code : PrimitiveCode.None;
    }
}
