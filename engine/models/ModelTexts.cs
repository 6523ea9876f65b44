using System.Collections.Concurrent;

namespace Keel;

/// <summary>All models' texts and the palette, read from one folder.</summary>
sealed class ModelTexts
{
    const string PaletteFile = "palette.yaml";

    // What files say never changes, so that tests, which begin with nothing, needn't read them again.
    static readonly ConcurrentDictionary<string, ModelTexts> Known = [];

    readonly ContentMap _palette = new(PaletteFile, 1, 1);
    readonly Dictionary<string, ContentNode> _models = [];
    readonly ConcurrentDictionary<string, ModelLayout> _layouts = [];

    /// <summary>A folder that isn't there has no models.</summary>
    public ModelTexts(string folder)
    {
        foreach (var file in Files(folder))
        {
            if (Read(file) is not { } text) continue;
            if (Path.GetFileName(file) == PaletteFile) _palette = text;
            else
                foreach (var (name, model) in text.Entries)
                    if (!_models.TryAdd(name.Value, model)) throw ModelFault.At(name, $"there are two models '{name}'");
        }
        Palette = new(new(_palette));
    }

    public Palette Palette { get; }

    public IReadOnlyCollection<string> Names => _models.Keys;

    /// <summary>Read anew only when a file has changed.</summary>
    public static ModelTexts Of(string folder)
    {
        var version = string.Join('\n', Files(folder).Select(file => $"{file} {File.GetLastWriteTimeUtc(file).Ticks}"));
        return Known.GetOrAdd(version, _ => new(folder));
    }

    public bool Has(string name) => _models.ContainsKey(name);

    /// <summary>A reader of its own for each caller: models are baked side by side.</summary>
    public ModelItem Get(string name) =>
        _models.TryGetValue(name, out var text) ? new(text) : throw new KeyNotFoundException($"There is no model '{name}'");

    public ModelLayout LayoutOf(string name) =>
        _layouts.GetOrAdd(name, static (name, texts) => ModelBuilder.Layout(texts, name), this);

    /// <summary>All that a model is made from: its words, those of the models it uses, and the palette.</summary>
    public List<string> WordsOf(string name)
    {
        List<string> words = [];
        _palette.AddWordsTo(words);
        HashSet<string> seen = [name];
        for (var open = new Queue<string>(seen); open.TryDequeue(out var next);)
        {
            var start = words.Count;
            _models[next].AddWordsTo(words);
            for (var i = start; i + 1 < words.Count; i++)
                if (words[i] == "use" && Has(words[i + 1]) && seen.Add(words[i + 1])) open.Enqueue(words[i + 1]);
        }
        return words;
    }

    /// <summary>In an order that is the same on every machine.</summary>
    static string[] Files(string folder) =>
        Directory.Exists(folder) ? [.. Directory.GetFiles(folder, "*.yaml").Order(StringComparer.Ordinal)] : [];

    static ContentMap? Read(string file)
    {
        var faults = new ContentFaults();
        var text = ContentFile.Read(Content.NameOf(file), File.ReadAllText(file), faults);
        return faults.Any ? throw new ModelFault(faults.Sorted()[0]) : text;
    }
}
