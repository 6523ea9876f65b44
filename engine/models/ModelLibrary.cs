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

    readonly ModelTexts _texts;
    readonly Cache _cache;
    readonly ConcurrentDictionary<string, Lazy<Model>> _models = new(StringComparer.Ordinal);
    int _bakes;

    /// <param name="texts">The folder with the models' texts.</param>
    public ModelLibrary(string texts, Cache cache) : this(new ModelTexts(texts), cache) { }

    internal ModelLibrary(ModelTexts texts, Cache cache) => (_texts, _cache) = (texts, cache);

    public IReadOnlyCollection<string> Names => _texts.Names;

    public Model Get(string name) => _models.GetOrAdd(name, _ => new(() => Load(name))).Value;

    /// <summary>Reads or bakes models beforehand, side by side.</summary>
    public void Prepare(IEnumerable<string> names)
    {
        var before = _bakes;
        Parallel.ForEach(names, name => Get(name));
        if (_bakes != before) FreeGarbage();
    }

    /// <summary>Bakes what isn't kept yet, so that nothing halts the game when it is first seen.</summary>
    public void BakeAll()
    {
        var missing = Names.Select(name => (Name: name, Stem: StemOf(name))).Where(model => !_cache.Has($"{model.Stem}.model"));
        Parallel.ForEach(missing, model => Bake(model.Name, model.Stem));
        FreeGarbage();
    }

    /// <summary>Changes whenever the model would be baked differently.</summary>
    public string KeyOf(string name)
    {
        var words = string.Join('\n', _texts.WordsOf(name).Append(Baker));
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(words)))[..20];
    }

    /// <summary>The full forms are most of a model, and below the high quality only portraits show them.</summary>
    Model Load(string name)
    {
        var stem = StemOf(name);
        var full = new Lazy<Mesh[]>(() => Read($"{stem}.full", ModelFile.ReadFull) ?? FullFormsOf(Bake(name, stem)));
        var pieces = Read($"{stem}.model", bytes => ModelFile.Read(bytes, piece => full.Value[piece])) ?? Bake(name, stem);
        if (Display.Quality == Quality.High) FullFormsOf(pieces);
        return new(_texts.LayoutOf(name), pieces);
    }

    string StemOf(string name) => $"{name}.{KeyOf(name)}";

    /// <summary>Baking leaves a hundred megabytes, which the system would otherwise get back only much later.</summary>
    static void FreeGarbage() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);

    static Mesh[] FullFormsOf(ModelPiece[] pieces) => [.. pieces.Select(piece => piece.Forms.Full)];

    T? Read<T>(string file, Func<byte[], T> parse) where T : class
    {
        if (!_cache.TryRead(file, out var bytes)) return null;
        try { return parse(bytes); }
        catch (EndOfStreamException) { Log.Info($"The baked model {file} is damaged and made anew"); }
        return null;
    }

    ModelPiece[] Bake(string name, string stem)
    {
        var pieces = new ModelBaker(_texts, name).Bake();
        Interlocked.Increment(ref _bakes);
        _cache.Keep($"{stem}.full", ModelFile.WriteFull(FullFormsOf(pieces)), replaces: $"{name}.*.full");
        _cache.Keep($"{stem}.model", ModelFile.Write(pieces), replaces: $"{name}.*.model");
        return pieces;
    }
}
