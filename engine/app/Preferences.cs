using System.Globalization;
using System.Text;

namespace Keel;

/// <summary>Small values that stick: one line each in a text file. Changes are written by <see cref="Flush"/>.</summary>
public static class Preferences
{
    static readonly PerProcess<Dictionary<string, string>?> Loaded = new(() => null);

    static string FilePath => Path.Combine(App.DataFolder, "preferences.txt");

    static Dictionary<string, string> Values => Loaded.Value ??= Read();

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key) => Values.Remove(key);

    public static string GetString(string key, string fallback = "") => Values.GetValueOrDefault(key, fallback);

    public static int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetString(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value)
            ? value
            : fallback;

    public static void Set(string key, string value) => Values[key] = value;

    public static void Set(string key, int value) => Values[key] = value.ToString(CultureInfo.InvariantCulture);

    public static void Set(string key, float value) => Values[key] = value.ToString("R", CultureInfo.InvariantCulture);

    public static void Flush() => Write(Values);

    static void Write(Dictionary<string, string> values)
    {
        var lines = values.OrderBy(pair => pair.Key, StringComparer.Ordinal)
            .Select(pair => $"{Escape(pair.Key)}={Escape(pair.Value)}\n");
        try { SafeFile.Write(FilePath, Encoding.UTF8.GetBytes(string.Concat(lines))); }
        // They hold until the game ends, and are written again with the next change.
        catch (Exception error)
            when (error.IsFileFault()) { Log.Warning($"The preferences could not be written: {error.Message}"); }
    }

    static Dictionary<string, string> Read()
    {
        var values = new Dictionary<string, string>();
        if (!File.Exists(FilePath)) return values;
        var isWhole = true;
        Exception? fault = null;
        try
        {
            using var reader = new StreamReader(SafeFile.OpenRead(FilePath));
            while (reader.ReadLine() is { } line)
                if (line.IndexOf('=') is > 0 and var at && Escape(Unescape(line[..at])) == line[..at])
                    values[Unescape(line[..at])] = Unescape(line[(at + 1)..]);
                else isWhole = false;
        }
        catch (Exception error) when (error.IsFileFault())
        {
            Log.Exception(fault = error);
            isWhole = false;
        }
        if (isWhole) return values;
        SafeFile.SetAside(FilePath, fault);
        Write(values);
        return values;
    }

    static string Escape(string text) => Uri.EscapeDataString(text);

    static string Unescape(string text) => Uri.UnescapeDataString(text);
}
