/*
 * Turns a content node into a boxed value of a wanted type, for types that fit in a word, a row of
 * numbers or a list of rows. A caller finds the form with TryGet and calls its Read, which answers
 * null for a node of the wrong shape; Expected then describes the right one. Rows, curves and
 * rotations go through Numbers, and every number through Parse, so one spelling holds throughout.
 * Nothing here reports faults or keeps state beyond the fixed table.
 */
using System.Globalization;
using System.Numerics;

namespace Keel;

/// <summary>How plain values are written: one word or a few numbers in a row, never dependent on the system's culture.</summary>
static class ShortForms
{
    /// <summary>Answers nothing when the node isn't such a value; what would be one says the first part.</summary>
    public readonly record struct Form(string Expected, Func<ContentNode, object?> Read);

    /// <summary>
    /// Looked up by exact type, so a nullable isn't found under the type it wraps. Quaternion and
    /// Rect call Numbers without Row, so one number isn't spread over their parts.
    /// </summary>
    static readonly Dictionary<Type, Form> Known = new()
    {
        [typeof(string)] = new("a text", node => (node as ContentText)?.Value),
        [typeof(bool)] = new("true or false", ReadBool),
        [typeof(int)] = Whole<int>(),
        [typeof(uint)] = Whole<uint>(),
        [typeof(long)] = Whole<long>(),
        [typeof(ulong)] = Whole<ulong>(),
        [typeof(short)] = Whole<short>(),
        [typeof(ushort)] = Whole<ushort>(),
        [typeof(byte)] = Whole<byte>(),
        [typeof(sbyte)] = Whole<sbyte>(),
        [typeof(float)] = Number<float>(),
        [typeof(double)] = Number<double>(),
        [typeof(Guid)] = new("a GUID", node => Guid.TryParse((node as ContentText)?.Value, out var guid) ? guid : null),
        [typeof(Vector2)] = Row("two numbers, as in \"1 0.5\"", 2, row => new Vector2(row[0], row[1])),
        [typeof(Vector3)] = Row("three numbers, as in \"0 1 0\", or one for all three", 3,
            row => new Vector3(row[0], row[1], row[2])),
        [typeof(Vector4)] = Row("four numbers", 4, row => new Vector4(row[0], row[1], row[2], row[3])),
        [typeof(Quaternion)] = new("three angles in degrees, as in \"0 90 0\"",
            node => Numbers(node) is [var x, var y, var z] ? Angles.FromEuler(x, y, z) : null),
        [typeof(Rect)] = new("x, y, width and height",
            node => Numbers(node) is [var x, var y, var width, var height] ? new Rect(x, y, width, height) : null),
        [typeof(Padding)] = Row("left, right, top and bottom, or one number for all", 4,
            row => new Padding(row[0], row[1], row[2], row[3])),
        [typeof(Color)] = new("a colour, as in \"f4a261\" or \"white\"",
            node => node is ContentText text ? ReadColor(text.Value) : null),
        [typeof(Curve)] = new("a number or a list of points, as in \"[0 0, 0.5 1, 1 0]\", also under \"straight\" or \"eased\"",
            ReadCurve),
        [typeof(InputBinding)] = new("a key or button, as in \"W\", \"MouseLeft\", \"PadSouth\" or \"-PadLeftY+\"",
            node => node is ContentText text && InputBinding.TryParse(text.Value, out var binding) ? binding : null),
        [typeof(ColorGradient)] = new("colours over time, as in \"[0 f4a261, 1 white]\"", ReadGradient),
    };

    public static bool TryGet(Type type, out Form form) => Known.TryGetValue(type, out form);

    /// <summary>
    /// Only digits with a sign before them: "-3" is read, "3.0" and "1e3" are not. A number outside
    /// T's range, as 300 for a byte, fails instead of wrapping.
    /// </summary>
    static Form Whole<T>() where T : struct, INumber<T> =>
        new("a whole number", node => Parse<T>(node, NumberStyles.AllowLeadingSign));

    static Form Number<T>() where T : struct, INumber<T> => new("a number", node => Parse<T>(node, NumberStyles.Float));

    /// <summary>
    /// The value is boxed as T itself, which lets callers test it with "is float". A node that
    /// isn't a text hands TryParse a null, which it refuses.
    /// </summary>
    static object? Parse<T>(ContentNode node, NumberStyles style) where T : struct, INumber<T> =>
        T.TryParse((node as ContentText)?.Value, style, CultureInfo.InvariantCulture, out var value) ? value : null;

    /// <summary>
    /// One number is spread before lengths are compared: for a length of three, "2" gives 2 2 2, "1
    /// 2 3" is taken as it stands, and "1 2" is refused.
    /// </summary>
    static Form Row(string expected, int length, Func<float[], object> make) => new(expected, node => Numbers(node) switch
    {
        [var all] => make([.. Enumerable.Repeat(all, length)]),
        { } row when row.Length == length => make(row),
        _ => null,
    });

    /// <summary>"0 1 0" or "[0, 1, 0]".</summary>
    static float[]? Numbers(ContentNode node)
    {
        var parts = node switch
        {
            ContentText text => text.Words(),
            ContentList list => [.. list.Items],
            _ => Array.Empty<ContentNode>(),
        };
        var numbers = new float[parts.Length];
        for (var i = 0; i < parts.Length; i++)
        {
            // One unreadable part refuses the whole row; skipping it would shift later numbers
            // into the wrong places.
            if (Parse<float>(parts[i], NumberStyles.Float) is not float number) return null;
            numbers[i] = number;
        }
        return numbers.Length > 0 ? numbers : null;
    }

    static object? ReadBool(ContentNode node) => (node as ContentText)?.Value switch
    {
        "true" => true,
        "false" => false,
        _ => null,
    };

    static object? ReadColor(string text) => text switch
    {
        "white" => Color.White,
        "black" => Color.Black,
        "clear" => Color.Clear,
        _ => Color.TryParse(text, out var color) ? color : null,
    };

    /// <summary>
    /// A lone number is a curve with one key at time 0. A bare list is tried as pairs first, then
    /// as rows of four; "straight" and "eased" must be the map's only entry and take pairs alone.
    /// </summary>
    static object? ReadCurve(ContentNode node) => node switch
    {
        ContentText => Numbers(node) is [var same] ? new Curve(new CurveKey(0, same)) : null,
        ContentList list => Points(list) is { } points ? Curve.Smooth(points) : Keys(list),
        ContentMap { Entries: [({ Value: "straight" }, ContentList list)] } =>
            Points(list) is { } points ? Curve.Straight(points) : null,
        ContentMap { Entries: [({ Value: "eased" }, ContentList list)] } =>
            Points(list) is { } points ? new Curve(points.Select(point => new CurveKey(point.X, point.Y))) : null,
        _ => null,
    };

    static Vector2[]? Points(ContentList list) => Rows(list, 2)?.Select(row => new Vector2(row[0], row[1])).ToArray();

    /// <summary>Time, value and the slopes before and behind.</summary>
    static Curve? Keys(ContentList list) =>
        Rows(list, 4) is { } rows ? new Curve(rows.Select(row => new CurveKey(row[0], row[1], row[2], row[3]))) : null;

    static float[][]? Rows(ContentList list, int length)
    {
        // Unreadable rows and those of another length drop out here, and the count below notices:
        // of three items for pairs, one being "0 1 2", two rows remain and the answer is null.
        float[][] rows = [.. list.Items.Select(Numbers).OfType<float[]>().Where(row => row.Length == length)];
        return rows.Length > 0 && rows.Length == list.Items.Count ? rows : null;
    }

    static object? ReadGradient(ContentNode node)
    {
        if (node is not ContentList { Items.Count: > 0 } list) return null;
        var stops = new List<ColorStop>();
        foreach (var item in list.Items)
        {
            // Each stop is one text of exactly two words, time then colour; a nested list, which
            // Numbers would read as a row, isn't taken.
            if (item is not ContentText text || text.Words() is not [var time, var color]) return null;
            if (Parse<float>(time, NumberStyles.Float) is not float at || ReadColor(color.Value) is not Color shade) return null;
            stops.Add(new(at, shade));
        }
        return new ColorGradient(stops);
    }
}
