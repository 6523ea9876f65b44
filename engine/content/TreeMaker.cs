/*
 * Builds object trees from content maps in two passes. MakeTemplate and MakeScene call Make, which
 * orders an object's texts from its deepest base to its last change, finds or makes the object,
 * lets its elements build, then applies the texts and calls itself for the children. Components
 * named by class are created on the way and noted in _fillings with their texts; FillComponents
 * binds their fields and must run after the last tree is made, since they may refer to other
 * trees. Mistakes go into the shared faults and the work goes on.
 */
using System.Text.Json;

namespace Keel;

/// <summary>
/// Makes the objects and components of templates and scenes. Their fields are filled in a second pass, when all trees stand and
/// can be referred to.
/// </summary>
sealed class TreeMaker(ContentBinder binder, ContentReferences references, ContentFaults faults)
{
    /// <summary>
    /// Depth grows by one per child level and per base followed. It is tested only where a base is
    /// named, as a tree can't contain itself without one: a template based on itself is followed at
    /// depths 0 to 64 and stopped at 65.
    /// </summary>
    const int DeepestNesting = 64;
    const string Change = "at /";

    /// <summary>What one text says about an object; a base's text comes before that of the one who changes it.</summary>
    readonly record struct Layer(ContentMap Text, ContentScope Scope);

    sealed record Filling(ContentText Key, List<(ContentNode Text, ContentScope Scope)> Texts);

    /// <summary>
    /// ToDictionary throws when a word comes twice: Distinct covers a class listed more than once,
    /// but classes named Button and ButtonElement would still clash.
    /// </summary>
    static readonly Lazy<Dictionary<string, Type>> Elements = new(() =>
        ContentKinds.Of(typeof(Element)).Values.SelectMany(types => types).Distinct().ToDictionary(WordOf));

    /// <summary>
    /// Keyed by identity, in the order in which components were first named. Those that only an
    /// element or model added, without a text by class, have no entry.
    /// </summary>
    readonly OrderedDictionary<Component, Filling> _fillings = new(ReferenceEqualityComparer.Instance);

    public SceneObject MakeTemplate(string name, ContentMap text)
    {
        var scope = new ContentScope();
        return scope.Root = Make(name, [new(text, scope)], null, 0);
    }

    /// <summary>The objects of a scene, made under one that is never copied.</summary>
    public SceneObject[] MakeScene(string name, ContentMap text)
    {
        var scope = new ContentScope { IsScene = true };
        foreach (var (key, _) in text.Entries)
            if (!key.Value.StartsWith('/')) faults.Add(key, $"a scene holds only objects, as in \"/{key}:\"");
        scope.Root = Make(name, [new(text, scope)], null, 0);
        return [.. scope.Root.Transform.Children.ToArray().Select(child => child.SceneObject)];
    }

    /// <summary>"ButtonElement" is written "button".</summary>
    static string WordOf(Type element)
    {
        var name = element.Name;
        return JsonNamingPolicy.CamelCase.ConvertName(name.EndsWith("Element", StringComparison.Ordinal) ? name[..^7] : name);
    }

    public void FillComponents()
    {
        // Texts go in layer order, a base before its change. Require follows once with all of
        // them, since one layer may leave out what another says. Nothing may be added to _fillings
        // meanwhile, or the enumeration throws.
        foreach (var (target, (key, texts)) in _fillings)
        {
            foreach (var (text, scope) in texts) binder.Fill(target, text, scope, "enabled");
            binder.Require(target, key, [.. texts.Select(layer => layer.Text)]);
        }
    }

    public IEnumerable<(object Made, ContentText Key)> Components => _fillings.Select(made => ((object)made.Key, made.Value.Key));

    SceneObject Make(string name, List<Layer> layers, SceneObject? parent, int depth)
    {
        var ownScopes = new List<ContentScope>();
        layers = WithBases(layers, ownScopes, depth);
        // An element above it or a model may have made it already.
        var made = parent?.Transform.FindChild(name)?.SceneObject ?? MakeObject(name, layers, parent);
        // A base's text is applied to this very object, not copied from a finished one, so its
        // scope is rooted here, before the texts are applied.
        foreach (var scope in ownScopes) scope.Root = made;
        // Elements build before the texts apply, so that a class name finds the component an
        // element added, and "at /..." finds its child.
        BuildElements(made, layers);
        Apply(made, layers, depth);
        return made;
    }

    List<Layer> WithBases(List<Layer> layers, List<ContentScope> ownScopes, int depth)
    {
        // Each base goes just before the text that names it. With C based on B and B on A the
        // result is A, B, C; where a child's own text names X and a change of it names Y, it is X,
        // own text, Y, change.
        var all = new List<Layer>();
        foreach (var layer in layers)
        {
            if (layer.Text.Find("base") is { } id && FindBase(id, depth) is { } text)
            {
                var scope = new ContentScope();
                ownScopes.Add(scope);
                all.AddRange(WithBases([new(text, scope)], ownScopes, depth + 1));
            }
            all.Add(layer);
        }
        return all;
    }

    ContentMap? FindBase(ContentNode id, int depth)
    {
        // The depth test comes first because it ends the recursion through WithBases. A null
        // answer only leaves the base out: the object is still made from its other texts.
        if (depth > DeepestNesting) faults.Add(id, $"'{id}' is made of itself");
        else if (id is not ContentText name) faults.Add(id, "the id of a template expected");
        else if (references.FindTemplate(name) is { } template)
        {
            if (template.Text is { } text) return text;
            faults.Add(id, $"'{id}' was made in code: only what content says can be a base");
        }
        return null;
    }

    static SceneObject MakeObject(string name, List<Layer> layers, SceneObject? parent)
    {
        var made = SceneObject.Inert(name, MakeTransform(layers, parent));
        parent?.Transform.AttachNew(made.Transform);
        return made;
    }

    static Transform MakeTransform(List<Layer> layers, SceneObject? parent)
    {
        // Starts from the parent's kind; the last key with a need of its own wins. The texts are
        // read ahead for this because the object is created with its transform.
        var needed = parent?.Transform.GetType();
        var components = ContentKinds.Of(typeof(Component));
        foreach (var layer in layers)
            foreach (var (key, _) in layer.Text.Entries)
                if ((Elements.Value.GetValueOrDefault(key.Value) ?? components.GetValueOrDefault(key.Value)?[0]) is { } type)
                    needed = AuthoredClass.Of(type).Transform ?? needed;
        return needed is null ? new Transform() : (Transform)Activator.CreateInstance(needed)!;
    }

    void BuildElements(SceneObject made, List<Layer> layers)
    {
        // One element per class, however many layers name it: "button" in a base and in a change
        // fill the same instance in turn, and Build runs once. Faults point to the first key.
        var elements = new Dictionary<Type, (Element Element, ContentText Key, List<ContentNode> Texts)>();
        foreach (var layer in layers)
            foreach (var (key, text) in layer.Text.Entries)
            {
                if (!Elements.Value.TryGetValue(key.Value, out var type)) continue;
                if (AuthoredClass.Of(type).Transform is { } needed && !needed.IsInstanceOfType(made.Transform))
                {
                    faults.Add(key, $"'{made.Name}' can't have a '{key}': it was made without a {needed.Name}");
                    continue;
                }
                if (!elements.TryGetValue(type, out var entry))
                    elements[type] = entry = ((Element)Activator.CreateInstance(type, nonPublic: true)!, key, []);
                entry.Texts.Add(text);
                binder.Fill(entry.Element, text, null);
            }
        foreach (var (element, key, texts) in elements.Values)
        {
            binder.Require(element, key, [.. texts]);
            // Added before Build, so that it is on the object when the element runs. AddComponents
            // later finds the same one for its text instead of adding a second.
            if (element.Control is { } control && DerivedFrom(control, layers) is { } derived) made.Add(derived);
            Build(element, key, made);
        }
    }

    /// <summary>A second text or row on one object would stand beside the first, which nobody means.</summary>
    void Build(Element element, ContentText key, SceneObject target)
    {
        // New components are taken to be those past the old length, so Build must only append.
        // They are compared by exact class with the old ones alone: one element may itself add two
        // of a kind.
        var before = target.Components.ToArray();
        element.Build(target);
        foreach (var added in target.Components[before.Length..])
        {
            var name = added.GetType().Name;
            if (before.Any(one => one.GetType() == added.GetType()))
                faults.Add(key, $"'{target.Name}' has a {name} already; to change it say \"{name}:\"");
        }
    }

    static Type? DerivedFrom(Type control, List<Layer> layers) => layers
        .SelectMany(layer => layer.Text.Entries)
        .Select(entry => ContentKinds.Of(control).GetValueOrDefault(entry.Key.Value)?[0])
        .FirstOrDefault(type => type is not null && type != control);

    void Apply(SceneObject target, List<Layer> layers, int depth)
    {
        // Texts for children are gathered from all layers and used at the end, so each child is
        // made once, from all that is said of it. The list keeps the order of first mention.
        var children = new Dictionary<string, List<Layer>>();
        var order = new List<string>();
        BuildModelTree(target, layers);
        foreach (var layer in layers)
            foreach (var (key, text) in layer.Text.Entries)
            {
                var name = key.Value;
                if (name.StartsWith('/')) AddChild(key, new(AsMap(text, faults), layer.Scope));
                else if (name.StartsWith(Change)) ChangeChild(key, text, layer.Scope);
                else if (char.IsUpper(name[0])) AddComponents(target, key, text, layer.Scope);
                else if (!Elements.Value.ContainsKey(name)) SetOwn(target, key, text, layer.Scope);
            }
        foreach (var name in order) Make(name, children[name], target, depth + 1);

        void AddChild(ContentText key, Layer layer)
        {
            var name = key.Value[1..];
            if (name.Length == 0 || name.Contains('/'))
                faults.Add(key, $"'{key}' isn't the name of one child; a deeper one is changed with \"{Change}...\"");
            else if (children.ContainsKey(name) || target.Transform.FindChild(name) is not null)
                faults.Add(key, $"there is a '{key}' already; to change it say \"at {key}:\"");
            else
            {
                children[name] = [layer];
                order.Add(name);
            }
        }

        void ChangeChild(ContentText key, ContentNode text, ContentScope scope)
        {
            // Peels off one step: "at /Hull/Lamp" becomes "at /Lamp" in a new map for Hull, whose
            // own Apply does the next. The new key keeps the old position, so faults point to the
            // written line.
            var path = key.Value[Change.Length..];
            var slash = path.IndexOf('/');
            var name = slash < 0 ? path : path[..slash];
            var map = AsMap(text, faults);
            if (slash >= 0)
            {
                map = new ContentMap(key.File, key.Line, key.Column);
                map.Entries.Add((new(key.File, key.Line, key.Column, "at " + path[slash..], quoted: false), text));
            }
            // The child must be known by now, from an earlier entry or built by an element or
            // model. A built one has no texts yet, so it gets a list and a place in the order, and
            // Make finds it by name.
            if (!children.TryGetValue(name, out var texts))
            {
                if (target.Transform.FindChild(name) is null)
                {
                    var built = target.Transform.Children.ToArray().Select(child => child.SceneObject.Name);
                    var known = string.Join(", ", children.Keys.Concat(built).Select(child => "/" + child));
                    faults.Add(key, $"'{target.Name}' has no '/{name}' to change; it has {known}");
                    return;
                }
                children[name] = texts = [];
                order.Add(name);
            }
            texts.Add(new(map, scope));
        }
    }

    /// <summary>Before the children, so that the text can change a model's parts and anchors, and refer to them.</summary>
    void BuildModelTree(SceneObject target, List<Layer> layers)
    {
        var name = Last(layers, text => text.Find(nameof(ModelView)) switch
        {
            ContentMap view => view.Find("model") as ContentText,
            var line => (line as ContentText)?.Words().FirstOrDefault(),
        });
        if (name is null or { Value: "" }) return;
        if (Models.FindFaults(name.Value).FirstOrDefault() is { } missing)
        {
            faults.Add(name, missing);
            return;
        }
        // Set ahead of the model, since Apply's own pass reaches the layer only after the model
        // tree is made.
        if (Last(layers, text => text.Find("layer") as ContentText) is { } layer) SetLayer(target, layer);
        try { _ = new ModelTree(target, Models.Layout(name.Value)); }
        catch (ModelFault error) { faults.Add(error.Fault); }

        static ContentText? Last(List<Layer> layers, Func<ContentMap, ContentText?> find) =>
            layers.Select(layer => find(layer.Text)).LastOrDefault(found => found is not null);
    }

    void SetLayer(SceneObject target, ContentNode text)
    {
        if (binder.Read(typeof(int), text, null) is not int layer) return;
        // Camera tests a layer as a bit of an int, where 1 << 32 is the same as 1 << 0.
        if (layer is >= 0 and < 32) target.Layer = layer;
        else faults.Add(text, "layers are 0 to 31");
    }

    /// <summary>A class and its fields; a list of such where an object has several of one class.</summary>
    void AddComponents(SceneObject target, ContentText key, ContentNode text, ContentScope scope)
    {
        if (ContentKinds.Find(typeof(Component), key, faults) is not { } type) return;
        var texts = text is ContentList list ? list.Items : [text];
        // Texts are matched by position among components of exactly this class: if a base lists
        // two and a change lists three, the first two go to those present and the third adds one.
        var index = 0;
        foreach (var one in texts)
        {
            while (index < target.Components.Length && target.Components[index].GetType() != type) index++;
            var component = index < target.Components.Length ? target.Components[index] : target.Add(type);
            index++;
            // A class with its own authored "enabled" field keeps the word for that. Otherwise it
            // is the component's switch, read at once; an unreadable value counts as true.
            if (AuthoredClass.Of(type).Find("enabled") is null && (one as ContentMap)?.Find("enabled") is { } enabled)
                component.Enabled = binder.Read(typeof(bool), enabled, scope) is not false;
            if (!_fillings.TryGetValue(component, out var filling)) _fillings.Add(component, filling = new(key, []));
            filling.Texts.Add((one, scope));
        }
    }

    void SetOwn(SceneObject target, ContentText key, ContentNode text, ContentScope scope)
    {
        // Which fields exist depends on the transform that was chosen, and they are set at once,
        // unlike those of components. An unreadable tag or active ends at the empty case below,
        // not at the default, which would call the key unknown.
        var fields = AuthoredClass.Of(target.Transform.GetType());
        switch (key.Value)
        {
            case "base" or "guid": break;
            case "tag" when binder.Read(typeof(string), text, scope) is string tag: target.Tag = tag; break;
            case "active" when binder.Read(typeof(bool), text, scope) is bool active: target.SetActive(active); break;
            case "layer": SetLayer(target, text); break;
            case "tag" or "active": break;
            case var name when fields.Find(name) is { } field: binder.Set(target.Transform, field, text, scope); break;
            default:
                var values = fields.Fields.Select(field => field.Name);
                string[] own = ["base", "tag", "layer", "active", .. values, .. Elements.Value.Keys];
                faults.Add(key, $"an object has no '{key}'{Spelling.Suggest(key.Value, own)}; it has {string.Join(", ", own)}, "
                    + "components by class, children as \"/Name\" and changes of them as \"at /Name\"");
                break;
        }
    }

    /// <summary>Nothing is an object without anything; a text alone is its base.</summary>
    public static ContentMap AsMap(ContentNode text, ContentFaults faults)
    {
        if (text is ContentMap map) return map;
        map = new(text.File, text.Line, text.Column);
        // "/Hull: Ship" yields a map with the one entry "base: Ship". A node of the wrong kind
        // yields an empty map besides the fault, so callers never get null.
        if (text is not ContentText line) faults.Add(text, "an object expected: a map of its values, components and children");
        else if (!line.IsNone) map.Entries.Add((new(line.File, line.Line, line.Column, "base", quoted: false), line));
        return map;
    }
}
