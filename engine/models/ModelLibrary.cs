using System.Collections.Concurrent;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace Keel;

/// <summary>
/// All models by name. Each is baked when it is first wanted and then kept as a file, until its text or the baker changes.
/// </summary>
public sealed class ModelLibrary
{
    // The build names the baker by its sources.
    internal static readonly string Baker =
        typeof(ModelLibrary).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(data => data.Key == "Baker").Value!;

    readonly string _texts, _cache;
    readonly Dictionary<string, string> _keys = new(StringComparer.Ordinal);
    readonly List<ColorSlot> _slots = [];
    readonly ConcurrentDictionary<string, Lazy<Model>> _models = new(StringComparer.Ordinal);
    readonly Lazy<ModelTexts> _read;

    /// <param name="texts">The folder with the models' texts.</param>
    /// <param name="cache">The folder where baked models are kept.</param>
    public ModelLibrary(string texts, string cache)
    {
        (_texts, _cache) = (texts, cache);
        _read = new(() => new(_texts));
        ReadIndex();
    }

    public IReadOnlyCollection<string> Names => _keys.Keys;

    public IReadOnlyList<ColorSlot> Slots => _slots;

    public Model Get(string name) => _models.GetOrAdd(name, _ => new(() => Load(name))).Value;

    /// <summary>Reads or bakes models beforehand, side by side.</summary>
    public void Prepare(IEnumerable<string> names) => Parallel.ForEach(names, name => Get(name));

    /// <summary>Changes whenever the model would be baked differently.</summary>
    public string KeyOf(string name) =>
        _keys.TryGetValue(name, out var key) ? key : throw new KeyNotFoundException($"There is no model '{name}'");

    Model Load(string name)
    {
        var file = Path.Combine(_cache, $"{name}.{KeyOf(name)}.model");
        if (File.Exists(file))
        {
            try { return ModelFile.Read(name, File.ReadAllBytes(file)); }
            catch (EndOfStreamException) { Log.Info($"The baked model {file} is damaged and made anew"); }
        }
        var model = new ModelBaker(_read.Value).Bake(name);
        RemoveOutdated(name);
        Keep(file, ModelFile.Write(model));
        return model;
    }

    /// <summary>A day's grace: another version of the game may be running.</summary>
    void RemoveOutdated(string name)
    {
        if (!Directory.Exists(_cache)) return;
        foreach (var old in Directory.GetFiles(_cache, $"{name}.*.model"))
            if (File.GetLastWriteTime(old) < Clock.WallTime.AddDays(-1)) File.Delete(old);
    }

    /// <summary>
    /// Each model's name with a hash of all that it is made from, and the colour slots. They are kept too: as long as no text
    /// changed, none is parsed.
    /// </summary>
    void ReadIndex()
    {
        var whole = Hash([Baker, .. ModelTexts.Files(_texts).Select(File.ReadAllText)]);
        var file = Path.Combine(_cache, "models.index");
        if (File.Exists(file) && File.ReadAllLines(file) is [var kept, .. var lines] && kept == whole)
        {
            foreach (var line in lines.Select(line => line.Split(' ')))
                if (line is ["slot", var slot, var color]) _slots.Add(new(slot, Color.Parse(color)));
                else _keys[line[0]] = line[1];
            return;
        }
        _slots.AddRange(_read.Value.Palette.Slots);
        foreach (var name in _read.Value.Names) _keys[name] = Hash([Baker, .. _read.Value.WordsOf(name)]);
        Keep(file, Encoding.UTF8.GetBytes(string.Join('\n',
            [whole, .. _slots.Select(slot => $"slot {slot.Name} {slot.Usual.ToHex()}"), .. _keys.Select(key => $"{key.Key} {key.Value}")])));
    }

    /// <summary>A full disk costs time at the next start, not the game.</summary>
    static void Keep(string file, byte[] bytes)
    {
        try { SafeFile.Write(file, bytes); }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { Log.Warning($"{file} can't be kept: {fault.Message}"); }
    }

    static string Hash(IEnumerable<string> words) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', words))))[..20];
}
