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

    readonly string _texts;
    readonly Cache _cache;
    readonly Dictionary<string, string> _keys = new(StringComparer.Ordinal);
    readonly List<ColorSlot> _slots = [];
    readonly ConcurrentDictionary<string, Lazy<Model>> _models = new(StringComparer.Ordinal);
    readonly Lazy<ModelTexts> _read;

    /// <param name="texts">The folder with the models' texts.</param>
    public ModelLibrary(string texts, Cache cache)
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
        var file = $"{name}.{KeyOf(name)}.model";
        if (_cache.TryRead(file, out var bytes))
        {
            try { return ModelFile.Read(name, bytes); }
            catch (EndOfStreamException) { Log.Info($"The baked model {file} is damaged and made anew"); }
        }
        var model = new ModelBaker(_read.Value).Bake(name);
        _cache.Keep(file, ModelFile.Write(model), replaces: $"{name}.*.model");
        return model;
    }

    /// <summary>
    /// Each model's name with a hash of all that it is made from, and the colour slots. They are kept too: as long as no text
    /// changed, none is parsed.
    /// </summary>
    void ReadIndex()
    {
        var file = Hash([Baker, .. ModelTexts.Files(_texts).Select(File.ReadAllText)]) + ".index";
        if (_cache.TryRead(file, out var kept))
        {
            foreach (var line in Encoding.UTF8.GetString(kept).Split('\n').Select(line => line.Split(' ')))
                if (line is ["slot", var slot, var color]) _slots.Add(new(slot, Color.Parse(color)));
                else _keys[line[0]] = line[1];
            return;
        }
        _slots.AddRange(_read.Value.Palette.Slots);
        foreach (var name in _read.Value.Names) _keys[name] = Hash([Baker, .. _read.Value.WordsOf(name)]);
        IEnumerable<string> lines =
        [
            .. _slots.Select(slot => $"slot {slot.Name} {slot.Usual.ToHex()}"), .. _keys.Select(key => $"{key.Key} {key.Value}"),
        ];
        _cache.Keep(file, Encoding.UTF8.GetBytes(string.Join('\n', lines)), replaces: "*.index");
    }

    static string Hash(IEnumerable<string> words) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', words))))[..20];
}
