using System.Globalization;
using System.Numerics;
using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace Keel;

/// <summary>
/// Reads one mapping of a model's text. Whatever is asked for wrongly, or never asked for, is a fault with its place.
/// </summary>
sealed class ModelItem(string file, YamlNode node)
{
    readonly HashSet<string> _asked = [];

    /// <summary>Grows from the words of the item, so that its colours stay when others are inserted before it.</summary>
    public uint Seed { get; } = SeedOf(node, 2166136261);

    public IEnumerable<string> Names => Map.Children.Keys.Select(key => key.ToString());

    YamlMappingNode Map => node as YamlMappingNode ?? throw Fault("expected 'name: value' pairs", node);

    public bool Has(string name) => Find(name) != null;

    public string Text(string name, string fallback = "") => Find(name) is { } value ? Scalar(value) : fallback;

    public string[] Words(string name) => Text(name).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public float Number(string name, float fallback) => Find(name) is { } value ? Number(value) : fallback;

    public int Whole(string name, int fallback) => (int)Number(name, fallback);

    public bool Flag(string name, bool fallback = false) => Find(name) is not { } value ? fallback : Scalar(value) switch
    {
        "true" => true,
        "false" => false,
        _ => throw Fault("expected true or false", value),
    };

    /// <summary>One number or a list of them, at least <paramref name="least"/>.</summary>
    public float[] Numbers(string name, int least, int most)
    {
        var value = Find(name) ?? throw Fault($"'{name}' is missing", node);
        var numbers = value is YamlSequenceNode list ? list.Children.Select(Number).ToArray() : [Number(value)];
        if (numbers.Length >= least && numbers.Length <= most) return numbers;
        throw Fault($"'{name}' takes {(least == most ? $"{least}" : $"{least} to {most}")} numbers", value);
    }

    public Vector3 Vector(string name, Vector3 fallback = default) => Find(name) is { } value ? Vector(value) : fallback;

    public Vector3[] Vectors(string name) => [.. List(name).Select(Vector)];

    /// <summary>A list of lists with <paramref name="size"/> numbers each.</summary>
    public float[][] Rows(string name, int size) => [.. List(name).Select(row =>
        row is YamlSequenceNode list && list.Children.Count == size
            ? list.Children.Select(Number).ToArray()
            : throw Fault($"expected {size} numbers", row))];

    public ModelItem[] Items(string name) => [.. List(name).Select(item => new ModelItem(file, item))];

    public ModelItem? Item(string name) => Find(name) is { } value ? new ModelItem(file, value) : null;

    public ModelFault Fault(string message, string? name = null) => Fault(message, (name == null ? null : Find(name)) ?? node);

    public void RefuseWhatWasNotAsked()
    {
        foreach (var key in Map.Children.Keys)
            if (!_asked.Contains(key.ToString()))
                throw Fault(
                    $"there is no '{key}'{Spelling.Suggest(key.ToString(), _asked)}; there is {string.Join(", ", _asked)}", key);
    }

    IEnumerable<YamlNode> List(string name) => Find(name) switch
    {
        null => [],
        YamlSequenceNode list => list.Children,
        var other => throw Fault($"'{name}' takes a list", other),
    };

    YamlNode? Find(string name)
    {
        _asked.Add(name);
        return Map.Children.TryGetValue(name, out var value) ? value : null;
    }

    Vector3 Vector(YamlNode value) => value is YamlSequenceNode { Children: [var x, var y, var z] }
        ? new(Number(x), Number(y), Number(z))
        : throw Fault("expected three numbers [x, y, z]", value);

    float Number(YamlNode value) =>
        float.TryParse(Scalar(value), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw Fault($"'{value}' is not a number", value);

    string Scalar(YamlNode value) => (value as YamlScalarNode)?.Value ?? throw Fault("expected a single value", value);

    ModelFault Fault(string message, YamlNode at) => At(file, at.Start, message);

    public static ModelFault At(string file, Mark place, string message) =>
        new($"{file}({place.Line},{place.Column}): {message}");

    public static uint Mix(uint seed, string text)
    {
        foreach (var letter in text) seed = (seed ^ letter) * 16777619;
        return (seed ^ '|') * 16777619;
    }

    /// <summary>Every word of the text, in order.</summary>
    public IEnumerable<string> AllWords() => WordsOf(node);

    static IEnumerable<string> WordsOf(YamlNode node) => node switch
    {
        YamlSequenceNode list => ["[", .. list.Children.SelectMany(WordsOf), "]"],
        YamlMappingNode map =>
            ["{", .. map.Children.SelectMany(pair => (string[])[.. WordsOf(pair.Key), .. WordsOf(pair.Value)]), "}"],
        _ => [node.ToString()],
    };

    static uint SeedOf(YamlNode node, uint seed) => node switch
    {
        YamlScalarNode scalar => Mix(seed, scalar.Value ?? ""),
        YamlSequenceNode list => list.Children.Aggregate(seed * 31, (sum, child) => SeedOf(child, sum)),
        YamlMappingNode map => map.Children.Aggregate(seed * 37, (sum, pair) => SeedOf(pair.Value, SeedOf(pair.Key, sum))),
        _ => seed,
    };
}
