namespace Keel;

/// <summary>The tree in which "/child/path" is looked up: that of the template or scene whose text says it.</summary>
sealed class ContentScope
{
    public SceneObject Root = null!;

    /// <summary>A scene has no root object of its own, only what stands in it.</summary>
    public bool IsScene;
}

/// <summary>Finds what content refers to: assets by id, parts of the same tree by path.</summary>
/// <param name="files">Where the assets that are being read are written.</param>
sealed class ContentReferences(
    ContentFaults faults, IReadOnlyDictionary<string, List<Asset>> assets, IReadOnlyDictionary<Asset, string> files)
{
    /// <summary>Whether all objects are made, so that they can be referred to.</summary>
    public bool TreesStand { get; set; }

    public static bool IsReference(Type type) =>
        typeof(Asset).IsAssignableFrom(type) || typeof(IAlive).IsAssignableFrom(type) || type.IsInterface;

    public object? Find(Type wanted, ContentText name, ContentScope? scope)
    {
        if (!TreesStand && typeof(IAlive).IsAssignableFrom(wanted))
        {
            faults.Add(name, $"an element is built before others are there: it can hold a Template, but no {wanted.Name}");
            return null;
        }
        if (name.Value.StartsWith('/')) return FindInTree(wanted, name, scope);
        if (!assets.TryGetValue(name.Value, out var namesakes))
        {
            faults.Add(name, $"there is no {wanted.Name} '{name}'{Spelling.Suggest(name.Value, Names(wanted))}{Places(wanted)}");
            return null;
        }
        object? found = null;
        foreach (var asset in namesakes)
        {
            if (Fit(wanted, asset) is not { } fitting) continue;
            if (found is not null) faults.Add(name, $"'{name}' can mean {Describe(found)} or {Describe(fitting)}");
            found = fitting;
        }
        if (found is null)
            faults.Add(name, $"'{name}' is {Describe(namesakes[0])}, but a {wanted.Name} is needed{Places(wanted)}");
        return found;
    }

    public Template? FindTemplate(ContentText name) => Find(typeof(Template), name, null) as Template;

    IEnumerable<string> Names(Type wanted) => Fitting(wanted).Select(asset => asset.Name);

    /// <summary>"; see X, Y, Z": a new thing is often missing because it isn't listed in the files that hold its kind.</summary>
    string Places(Type wanted)
    {
        var most = Fitting(wanted).Where(files.ContainsKey).CountBy(asset => files[asset])
            .OrderByDescending(file => file.Value).Take(3).Select(file => file.Key);
        var list = string.Join(", ", most);
        return list.Length == 0 ? "" : $"; see {list}";
    }

    IEnumerable<Asset> Fitting(Type wanted) =>
        assets.Values.SelectMany(all => all).Where(asset => Fit(wanted, asset) is not null);

    object? FindInTree(Type wanted, ContentText path, ContentScope? scope)
    {
        if (scope is null)
        {
            faults.Add(path, $"'{path}' is the path of a scene object, which an asset can't hold");
            return null;
        }
        var target = path.Value != "/" ? scope.Root.Find(path.Value[1..]) : scope.IsScene ? null : scope.Root;
        if (target is null)
        {
            faults.Add(path, $"there is no '{path}' in this tree; it has {PathsIn(scope.Root)}");
            return null;
        }
        if (Fit(wanted, target) is { } found) return found;
        faults.Add(path, $"'{path}' has no {wanted.Name}");
        return null;
    }

    static object? Fit(Type wanted, Asset asset)
    {
        if (wanted.IsInstanceOfType(asset)) return asset;
        if (typeof(Asset).IsAssignableFrom(wanted)) return null;
        return asset is Template { Roots.Count: 1 } template ? Fit(wanted, template.Root) : null;
    }

    static object? Fit(Type wanted, SceneObject target)
    {
        if (wanted.IsInstanceOfType(target)) return target;
        if (wanted.IsInstanceOfType(target.Transform)) return target.Transform;
        foreach (var component in target.Components)
            if (wanted.IsInstanceOfType(component)) return component;
        return null;
    }

    static string Describe(object found) =>
        found is Asset asset ? $"the {asset.GetType().Name} '{asset.Name}'" : $"the template's {found.GetType().Name}";

    static string PathsIn(SceneObject root)
    {
        var paths = new List<string>();
        Collect(root, "");
        return paths.Count == 0 ? "no children" : string.Join(", ", paths.Take(20)) + (paths.Count > 20 ? ", ..." : "");

        void Collect(SceneObject at, string path)
        {
            foreach (var child in at.Transform.Children)
            {
                paths.Add($"{path}/{child.SceneObject.Name}");
                Collect(child.SceneObject, paths[^1]);
            }
        }
    }
}
