/*
 * Turns parsed files into assets in stages, gathering faults on the way instead of stopping at the
 * first. The constructor enters the names of assets in use; Read then registers an empty asset for
 * each sound heading, compares GUIDs, makes the object trees and fills in fields. The order
 * matters: a reference can name any asset of any file, so all must be registered, and trees must
 * stand before fields point into them. The static `Sound` remembers the last files that passed
 * every check, which lets a later load of the same maps put off making its templates. Callers must
 * look at Faults before they use Loaded.
 */
using System.Security.Cryptography;
using System.Text;

namespace Keel;

/// <summary>
/// One reading of content: first every text in parallel, then every asset and tree, so that all can be referred to, then their
/// fields. Nothing of it is in play before all of it is sound.
/// </summary>
sealed class ContentLoad
{
    sealed record Entry(Asset Asset, ContentText Key, ContentNode Text)
    {
        /// <summary>
        /// Stays null for assets that aren't templates; Fill goes by that.
        /// </summary>
        public TreeMaker? Tree;
    }

    // What belongs together and has been found sound stays so: tests, which begin with nothing, needn't check it again.
    static readonly List<ContentMap> Sound = [];

    /// <summary>
    /// Copied into a list of its own, since it is gone through several times.
    /// </summary>
    readonly IReadOnlyCollection<Asset> _inUse;
    readonly List<Entry> _entries = [];
    /// <summary>
    /// One name can belong to several assets, as long as their types differ.
    /// </summary>
    readonly Dictionary<string, List<Asset>> _byName = new(StringComparer.Ordinal);
    /// <summary>
    /// Holds only what this load reads, not the assets in use.
    /// </summary>
    readonly Dictionary<Asset, string> _files = [];
    readonly ContentReferences _references;
    readonly ContentBinder _binder;

    /// <summary>The assets in use can be referred to; their names and GUIDs are taken.</summary>
    public ContentLoad(IEnumerable<Asset> inUse)
    {
        _inUse = [.. inUse];
        foreach (var asset in _inUse) AddName(asset);
        // Both dictionaries are handed over by reference and filled later by Register, so they
        // must not be replaced.
        _references = new(Faults, _byName, _files);
        _binder = new(Faults, _references);
    }

    public ContentFaults Faults { get; } = new();

    /// <summary>Makes and checks also what has been found sound before.</summary>
    public bool ChecksAll { get; init; }

    public IEnumerable<ContentText> Terms => _binder.Terms;

    public IEnumerable<Asset> Loaded => _entries.Select(entry => entry.Asset);

    public static void ForgetFiles() => Sound.Clear();

    public void Read(ContentMap[] files)
    {
        // One after the other, as the list and dictionaries behind it can't take writes from
        // several threads.
        foreach (var file in files) ReadFile(file);
        CheckGuids();
        if (!TryReadModels()) return;
        // Maps have no equality of their own, so SequenceEqual wants the very same objects in the
        // same order; a file parsed anew is checked anew.
        if (!ChecksAll && _inUse.Count == 0 && Sound.SequenceEqual(files)) MakeWhenAsked();
        else MakeAndCheck(files);
    }

    /// <summary>Few of the trees are ever needed in one test.</summary>
    void MakeWhenAsked()
    {
        // Set before any tree exists, because here each is made on demand; otherwise
        // ContentReferences would refuse references to living objects.
        _references.TreesStand = true;
        foreach (var entry in _entries)
            if (entry.Asset is Template template) template.MakeWhenAsked(() => { MakeTree(entry); Fill(entry); });
        foreach (var entry in _entries)
            if (entry.Asset is not Template) Fill(entry);
    }

    /// <summary>
    /// The first loop ends before the second begins, so while fields are filled on many threads all
    /// trees are there to be searched.
    /// </summary>
    void MakeAndCheck(ContentMap[] files)
    {
        Parallel.ForEach(_entries, MakeTree);
        _references.TreesStand = true;
        Parallel.ForEach(_entries, Fill);
        // The checks look at finished assets, so they wait until all values could be read.
        if (Faults.Any) return;
        Check([.. _inUse, .. Loaded]);
        // What was sound beside assets in use may not be without them, so only a load that began
        // with nothing is remembered.
        if (Faults.Any || _inUse.Count > 0) return;
        Sound.Clear();
        Sound.AddRange(files);
    }

    bool TryReadModels()
    {
        // Asking for the texts can throw a ModelFault, which becomes a fault like others and ends
        // Read before trees are made.
        try { return Models.Texts is not null; }
        catch (ModelFault error) { Faults.Add(error.Fault); }
        return false;
    }

    void Check(Asset[] all)
    {
        foreach (var (record, at) in _binder.CheckedRecords)
            foreach (var fault in record.FindFaults()) Faults.Add(at, fault);
        // A template is represented by its components, each with its own place in the file; any
        // other asset stands for itself.
        foreach (var (made, key) in _entries.SelectMany(entry => entry.Tree?.Components ?? [(entry.Asset, entry.Key)]))
        {
            foreach (var fault in (made as IChecked)?.FindFaults() ?? []) Faults.Add(key, fault);
            foreach (var fault in (made as ICrossChecked)?.FindFaults(all) ?? []) Faults.Add(key, fault);
        }
    }

    void ReadFile(ContentMap file)
    {
        // With "kind: Scene" at hand, the heading "town" is read as a scene. A heading of two
        // words, such as "Template bird_house", names its own kind and overrules it.
        var common = file.Find("kind") as ContentText;
        foreach (var (key, text) in file.Entries)
        {
            if (common is not null && key.Value == "kind") continue;
            var words = key.Words();
            var (kind, id) = words.Length == 2 ? (words[0], words[1]) : (common, key);
            if (kind is null || words.Length > 2)
                Faults.Add(key, $"'{key}' isn't a kind and an id, as in \"Template bird_house:\"");
            else if (Make(kind, id.Value) is { } asset) Register(asset, key, text);
        }
    }

    Asset? Make(ContentText kind, string id)
    {
        // Scenes are templates under a prefixed name, so a scene "town" and a template "town"
        // don't clash. MakeTree tells them apart by that prefix.
        if (kind.Value == "Scene") return new Template("scenes/" + id);
        if (ContentKinds.Find(typeof(Asset), kind, Faults) is not { } type) return null;
        // `nonPublic` lets an asset class keep its parameterless constructor to itself.
        var asset = type == typeof(Template) ? new Template(id) : (Asset)Activator.CreateInstance(type, nonPublic: true)!;
        asset.Name = id;
        return asset;
    }

    void Register(Asset asset, ContentText key, ContentNode text)
    {
        // A twin is reported but still registered, so that faults within it are found as well.
        if (!AddName(asset)) Faults.Add(key, $"there are two of '{key}'");
        if (asset is Template template) template.Text = TreeMaker.AsMap(text, Faults);
        var stated = (text as ContentMap)?.Find("guid");
        // Without a readable "guid" it is derived from type and name: renaming such an asset
        // changes its GUID.
        asset.Guid = stated is not null && _binder.Read(typeof(Guid), stated, null) is Guid guid ? guid : GuidOf(asset);
        _entries.Add(new(asset, key, text));
        _files.Add(asset, key.File);
    }

    /// <summary>
    /// Returns false if an asset of exactly the same type has the name already; it is added even
    /// then.
    /// </summary>
    bool AddName(Asset asset)
    {
        if (!_byName.TryGetValue(asset.Name, out var namesakes)) _byName[asset.Name] = namesakes = [];
        var isNew = namesakes.All(other => other.GetType() != asset.GetType());
        namesakes.Add(asset);
        return isNew;
    }

    /// <summary>The same on every machine and for good, as long as kind and id stay.</summary>
    static Guid GuidOf(Asset asset) =>
        new(SHA256.HashData(Encoding.UTF8.GetBytes($"{asset.GetType().Name} {asset.Name}")).AsSpan(0, 16));

    void CheckGuids()
    {
        // Throws if two assets in use share a GUID, so they must differ beforehand.
        var taken = _inUse.ToDictionary(asset => asset.Guid);
        foreach (var (asset, key, _) in _entries)
        {
            // The first holder keeps the GUID, and later ones are compared with it.
            if (taken.TryAdd(asset.Guid, asset)) continue;
            var other = taken[asset.Guid];
            // Two of one kind and name are reported as such.
            if (other.Name != asset.Name || other.GetType() != asset.GetType())
                Faults.Add(key, $"'{key}' has the GUID of '{other}'");
        }
    }

    /// <summary>
    /// Runs on several threads and writes only to its own entry and template; faults go to a
    /// collection made for that.
    /// </summary>
    void MakeTree(Entry entry)
    {
        if (entry.Asset is not Template template) return;
        entry.Tree = new(_binder, _references, Faults);
        // A scene may have many roots, a template has exactly one. Register has set Text before.
        template.Roots = template.Name.StartsWith("scenes/", StringComparison.Ordinal)
            ? entry.Tree.MakeScene(template.Name, template.Text!)
            : [entry.Tree.MakeTemplate(template.Name, template.Text!)];
    }

    /// <summary>
    /// For a template MakeTree must have run, or it would be treated as a plain asset.
    /// </summary>
    void Fill(Entry entry)
    {
        if (entry.Tree is { } tree) tree.FillComponents();
        else
        {
            // Register has already dealt with "guid", which is why the name is passed along.
            _binder.Fill(entry.Asset, entry.Text, null, "guid");
            _binder.Require(entry.Asset, entry.Key, entry.Text);
        }
    }
}
