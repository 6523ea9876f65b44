using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace Keel;

/// <summary>All models' texts and the palette, read from one folder.</summary>
sealed class ModelTexts
{
    const string PaletteFile = "palette.yaml";

    readonly ModelItem _palette;
    readonly Dictionary<string, ModelItem> _models = [];

    public ModelTexts(string folder)
    {
        _palette = Read(Path.Combine(folder, PaletteFile));
        Palette = new(_palette);
        foreach (var file in Files(folder).Where(file => Path.GetFileName(file) != PaletteFile))
        {
            var text = Read(file);
            foreach (var name in text.Names)
                if (!_models.TryAdd(name, text.Item(name)!)) throw text.Fault($"there are two models '{name}'", name);
        }
    }

    public Palette Palette { get; }
    public IEnumerable<string> Names => _models.Keys;

    public bool TryGet(string name, out ModelItem model) => _models.TryGetValue(name, out model!);

    /// <summary>All that a model is made from: its words, those of the models it uses, and the palette.</summary>
    public List<string> WordsOf(string name)
    {
        List<string> words = [.. _palette.AllWords()];
        HashSet<string> seen = [name];
        for (var open = new Queue<string>(seen); open.TryDequeue(out var next);)
        {
            if (!_models.TryGetValue(next, out var model)) continue;
            var start = words.Count;
            words.AddRange(model.AllWords());
            for (var i = start; i + 1 < words.Count; i++)
                if (words[i] == "use" && seen.Add(words[i + 1])) open.Enqueue(words[i + 1]);
        }
        return words;
    }

    /// <summary>In an order that is the same on every machine.</summary>
    public static string[] Files(string folder)
    {
        var files = Directory.GetFiles(folder, "*.yaml");
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    static ModelItem Read(string file)
    {
        using var reader = new StreamReader(file);
        var text = new YamlStream();
        try
        {
            text.Load(reader);
        }
        catch (YamlException fault)
        {
            throw ModelItem.At(file, fault.Start, fault.Message);
        }
        return new(file, text.Documents.Count > 0 ? text.Documents[0].RootNode : new YamlMappingNode());
    }
}
