/*
 * Reads JSON files either into a tree of dictionaries, lists and plain values or straight into a
 * typed object, both by way of TryReadText. Callers then take values out of the tree by name:
 * Require throws when one is missing, Expect logs and returns false, and OptionalText falls back
 * to an empty text. The type asked for has to fit what Convert produced, so whole numbers are long
 * and those with a decimal point double.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace WrackleGame;

/// <summary>Reads the guide's files: objects as dictionaries, arrays as lists, and 64 apart from 64.0.</summary>
public static class JSONExtensions
{
    /// <summary>
    /// Only typed reading ignores case; names in a converted tree must match exactly.
    /// </summary>
    static readonly JsonSerializerOptions AnyCase = new() { PropertyNameCaseInsensitive = true };

    public static bool TryReadText(string path, [NotNullWhen(true)] out string? text)
    {
        text = null;
        try
        {
            // An IOException while reading passes through to the caller; the typed TryReadJSON
            // catches it, the untyped one doesn't.
            if (File.Exists(path)) text = File.ReadAllText(path);
            else Log.Error($"No file with path {path}");
        }
        catch (UnauthorizedAccessException error) { Log.Warning(error.Message); }
        return text is not null;
    }

    /// <summary>False, without a word, for a text that is no JSON object.</summary>
    public static bool TryReadJSON(string filePath, [NotNullWhen(true)] out Dictionary<string, object?>? output)
    {
        output = null;
        if (!TryReadText(filePath, out var text)) return false;
        try
        {
            // Convert copies everything into plain objects, because no JsonElement can be used
            // once the document is disposed.
            using var document = JsonDocument.Parse(text);
            return (output = Convert(document.RootElement) as Dictionary<string, object?>) is not null;
        }
        catch (JsonException) { return false; }
    }

    public static bool TryReadJSON<T>(string filePath, [NotNullWhen(true)] out T? output) where T : class
    {
        output = null;
        try
        {
            if (TryReadText(filePath, out var text)) output = JsonSerializer.Deserialize<T>(text, AnyCase);
        }
        catch (Exception error) when (error is JsonException or IOException) { Log.Warning($"{filePath}: {error.Message}"); }
        return output is not null;
    }

    public static bool TryReturnParameter<T>(this Dictionary<string, object?> parameters, string name,
        [NotNullWhen(true)] out T? parameter)
    {
        // A missing name, a null and a value of another type all give false. A 5 in the file is a
        // long, so asking for int or double fails.
        var value = parameters.GetValueOrDefault(name);
        parameter = value is T fitting ? fitting : default;
        return value is T;
    }

    /// <summary>A value without which the page can't be built.</summary>
    public static T Require<T>(this Dictionary<string, object?> parameters, string name, string fault) =>
        parameters.TryReturnParameter<T>(name, out var value) ? value : throw new InvalidDataException(fault);

    /// <summary>A value that a widget can do without, though it shouldn't have to.</summary>
    public static bool Expect<T>(this Dictionary<string, object?> parameters, string name, string fault,
        [NotNullWhen(true)] out T? value)
    {
        if (parameters.TryReturnParameter(name, out value)) return true;
        Log.Error(fault);
        return false;
    }

    public static string OptionalText(this Dictionary<string, object?> parameters, string name) =>
        parameters.GetValueOrDefault(name) as string ?? "";

    public static Sprite? LoadSprite(string id) => Assets.TryGet<Sprite>(id, out var sprite) ? sprite : null;

    /// <summary>
    /// Arrays become List&lt;object?&gt;, the type to ask for later. A number without a dot that
    /// doesn't fit a long becomes 0.
    /// </summary>
    static object? Convert(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Object => ConvertMembers(value),
        JsonValueKind.Array => value.EnumerateArray().Select(Convert).ToList(),
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number when value.GetRawText().Contains('.') => value.GetDouble(),
        JsonValueKind.Number => value.TryGetInt64(out var whole) ? whole : 0L,
        JsonValueKind.True or JsonValueKind.False => value.GetBoolean(),
        _ => null,
    };

    /// <summary>
    /// When a name occurs twice in an object, the last value wins.
    /// </summary>
    static Dictionary<string, object?> ConvertMembers(JsonElement value)
    {
        Dictionary<string, object?> members = [];
        foreach (var member in value.EnumerateObject()) members[member.Name] = Convert(member.Value);
        return members;
    }
}
