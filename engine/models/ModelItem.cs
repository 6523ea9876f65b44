/*
 * Wraps one mapping and turns its values into texts, numbers, vectors and nested readers, throwing
 * a ModelFault at the spot that doesn't fit. Lookups by name go through Find, which notes what was
 * asked for. When a caller has read all it understands, RefuseWhatWasNotAsked faults the first key
 * that nobody asked about, which is how misspelt names come to light. The notes belong to one
 * reader, and Item and Items return fresh ones, so reading and refusing must happen on the same
 * object.
 */
using System.Globalization;
using System.Numerics;

namespace Keel;

/// <summary>
/// Reads one mapping of a model's text. Whatever is asked for wrongly, or never asked for, is a fault with its place.
/// </summary>
sealed class ModelItem(ContentNode node)
{
    /// <summary>
    /// Absent names are noted too, so that the fault can list what might have been written.
    /// </summary>
    readonly HashSet<string> _asked = [];
    uint? _seed;

    /// <summary>Grows from the words of the item, so that its colours stay when others are inserted before it.</summary>
    public uint Seed => _seed ??= SeedOf(node, 2166136261);

    /// <summary>
    /// Listing the names doesn't count as asking for them.
    /// </summary>
    public IEnumerable<string> Names => Map.Entries.Select(entry => entry.Key.Value);

    ContentMap Map => node as ContentMap ?? throw ModelFault.At(node, "expected 'name: value' pairs");

    public bool Has(string name) => Find(name) != null;

    public string Text(string name, string fallback = "") => Find(name) is { } value ? Scalar(value) : fallback;

    public string[] Words(string name) => Text(name).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public float Number(string name, float fallback) => Find(name) is { } value ? Number(value) : fallback;

    /// <summary>
    /// Cuts the fraction off towards zero: 2.9 gives 2, and -2.9 gives -2.
    /// </summary>
    public int Whole(string name, int fallback) => (int)Number(name, fallback);

    public bool Flag(string name, bool fallback = false) => Find(name) is not { } value ? fallback : Scalar(value) switch
    {
        "true" => true,
        "false" => false,
        _ => throw ModelFault.At(value, "expected true or false"),
    };

    /// <summary>One number or a list of them, at least <paramref name="least"/>.</summary>
    public float[] Numbers(string name, int least, int most)
    {
        // There is no fallback here, so a caller for whom the name is optional has to ask Has
        // first.
        var value = Find(name) ?? throw Fault($"'{name}' is missing");
        // A lone number counts as a list of one: 'scale: 2' and 'scale: [2]' read alike.
        var numbers = value is ContentList list ? list.Items.Select(Number).ToArray() : [Number(value)];
        if (numbers.Length >= least && numbers.Length <= most) return numbers;
        throw ModelFault.At(value, $"'{name}' takes {(least == most ? $"{least}" : $"{least} to {most}")} numbers");
    }

    public Vector3 Vector(string name, Vector3 fallback = default) => Find(name) is { } value ? Vector(value) : fallback;

    public Vector3[] Vectors(string name) => [.. List(name).Select(Vector)];

    /// <summary>A list of lists with <paramref name="size"/> numbers each.</summary>
    public float[][] Rows(string name, int size) => [.. List(name).Select(row =>
        row is ContentList list && list.Items.Count == size
            ? list.Items.Select(Number).ToArray()
            : throw ModelFault.At(row, $"expected {size} numbers"))];

    public ModelItem[] Items(string name) => [.. List(name).Select(item => new ModelItem(item))];

    public ModelItem? Item(string name) => Find(name) is { } value ? new ModelItem(value) : null;

    public ModelFault Fault(string message, string? name = null) =>
        ModelFault.At((name == null ? null : Find(name)) ?? node, message);

    public void RefuseWhatWasNotAsked()
    {
        foreach (var (key, _) in Map.Entries)
        {
            if (_asked.Contains(key.Value)) continue;
            var meant = Spelling.Suggest(key.Value, _asked);
            throw ModelFault.At(key, $"there is no '{key}'{meant}; there is {string.Join(", ", _asked)}");
        }
    }

    /// <summary>
    /// FNV-1a over the letters, with the product left to wrap round. The bar closes each text, so
    /// that 'ab', 'c' and 'a', 'bc' are mixed as different sequences.
    /// </summary>
    public static uint Mix(uint seed, string text)
    {
        foreach (var letter in text) seed = (seed ^ letter) * 16777619;
        return (seed ^ '|') * 16777619;
    }

    /// <summary>
    /// A missing name gives an empty list, but a single value is a fault, not a list of one.
    /// </summary>
    List<ContentNode> List(string name) => Find(name) switch
    {
        null => [],
        ContentList list => list.Items,
        var other => throw ModelFault.At(other, $"'{name}' takes a list"),
    };

    ContentNode? Find(string name)
    {
        _asked.Add(name);
        return Map.Find(name);
    }

    static Vector3 Vector(ContentNode value) => value is ContentList { Items: [var x, var y, var z] }
        ? new(Number(x), Number(y), Number(z))
        : throw ModelFault.At(value, "expected three numbers [x, y, z]");

    /// <summary>
    /// The invariant culture makes '0.5' read the same whatever language the machine is set to.
    /// </summary>
    static float Number(ContentNode value) =>
        float.TryParse(Scalar(value), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw ModelFault.At(value, $"'{value}' is not a number");

    static string Scalar(ContentNode value) =>
        (value as ContentText)?.Value ?? throw ModelFault.At(value, "expected a single value");

    /// <summary>
    /// Keys, values and their order count, but not the place in the file, so two items with the
    /// same words share a seed. The factors 31 and 37 mark where a list or a map begins. Any change
    /// here alters the colours and the straying of existing models.
    /// </summary>
    static uint SeedOf(ContentNode node, uint seed) => node switch
    {
        ContentText text => Mix(seed, text.Value),
        ContentList list => list.Items.Aggregate(seed * 31, (sum, child) => SeedOf(child, sum)),
        ContentMap map => map.Entries.Aggregate(seed * 37, (sum, pair) => SeedOf(pair.Value, SeedOf(pair.Key, sum))),
        _ => seed,
    };
}
