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
    static readonly string Baker = typeof(ModelLibrary).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(data => data.Key == "Baker").Value!;

    readonly string _texts, _cache;
    readonly Dictionary<string, string> _keys;
    readonly ConcurrentDictionary<string, Lazy<Model>> _models = new(StringComparer.Ordinal);
    readonly Lazy<ModelTexts> _read;

    /// <param name="texts">The folder with the models' texts.</param>
    /// <param name="cache">The folder where baked models are kept.</param>
    public ModelLibrary(string texts, string cache)
    {
        (_texts, _cache) = (texts, cache);
        _read = new(() => new(_texts));
        _keys = ReadKeys();
    }

    public IReadOnlyCollection<string> Names => _keys.Keys;

    public Model Get(string name) => _models.GetOrAdd(name, _ => new(() => Load(name))).Value;

    /// <summary>Reads or bakes models beforehand, side by side; all when none are named.</summary>
    public void Prepare(params IReadOnlyCollection<string> names) => Parallel.ForEach(names.Count > 0 ? names : Names, name => Get(name));

    Model Load(string name)
    {
        if (!_keys.TryGetValue(name, out var key)) throw new KeyNotFoundException($"There is no model '{name}'");
        var file = Path.Combine(_cache, $"{name}.{key}.model");
        if (File.Exists(file))
        {
            try { return ModelFile.Read(name, File.ReadAllBytes(file)); }
            catch (EndOfStreamException) { Log.Info($"The baked model {file} is damaged and made anew"); }
        }
        var model = new ModelBaker(_read.Value).Bake(name);
        Keep(name, file, model);
        return model;
    }

    /// <summary>A full disk costs time at the next start, not the game.</summary>
    void Keep(string name, string file, Model model)
    {
        try
        {
            if (Directory.Exists(_cache))
                foreach (var old in Directory.GetFiles(_cache, $"{name}.*.model")) File.Delete(old);
            SafeFile.Write(file, ModelFile.Write(model));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The baked model {file} can't be kept: {fault.Message}");
        }
    }

    /// <summary>Each model's name with a hash of all that it is made from. As long as no text changed, none is parsed.</summary>
    Dictionary<string, string> ReadKeys()
    {
        var whole = Hash([Baker, .. ModelTexts.Files(_texts).Select(File.ReadAllText)]);
        var index = Path.Combine(_cache, "models.index");
        if (File.Exists(index) && File.ReadAllLines(index) is [var kept, .. var lines] && kept == whole)
            return lines.Select(line => line.Split(' ')).ToDictionary(parts => parts[0], parts => parts[1]);

        var keys = _read.Value.Names.ToDictionary(name => name, name => Hash([Baker, .. _read.Value.WordsOf(name)]));
        try { SafeFile.Write(index, Encoding.UTF8.GetBytes(string.Join('\n', [whole, .. keys.Select(key => $"{key.Key} {key.Value}")]))); }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { Log.Warning($"{index} can't be kept: {fault.Message}"); }
        return keys;
    }

    static string Hash(IEnumerable<string> words) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', words))))[..20];
}
