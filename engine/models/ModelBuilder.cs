/*
 * Walks the items of one model and hands each shape, with its place, paint and number, to the
 * sketch that collects the faces. AddModel, called once per builder, goes through the bare body,
 * the bare parts and then the variants, and AddPiece notes the stretch of faces that each one
 * gave. Below that, Add, AddOne and AddByKind call one another down through copies, mirror images,
 * groups and used models. The current part, the sign flag and the nesting depth travel in fields,
 * not in arguments. Layout makes the same walk without a sketch, to gather lamps, anchors and
 * ground.
 */
using System.Numerics;

namespace Keel;

/// <summary>
/// Walks through a model's items, with their copies, mirrors, groups and models within models, and lets each shape add its
/// faces. Without a sketch it passes the shapes over and only finds the layout.
/// </summary>
sealed class ModelBuilder(ModelTexts texts, Sketch? sketch)
{
    const int DeepestNesting = 12;

    /// <summary>
    /// The walk without a sketch skips items by these names, so such an item can give faces but no
    /// lamp, anchor or ground to the layout.
    /// </summary>
    static readonly Dictionary<string, Action<ModelItem, Sketch>> Shapes = new()
    {
        ["box"] = Boxes.Box,
        ["shape"] = Outlines.Shape,
        ["planks"] = Planks.Build,
        ["cyl"] = Turned.Cylinder,
        ["turn"] = Turned.Profile,
        ["ring"] = Turned.Ring,
        ["ball"] = Balls.Build,
        ["rope"] = Ropes.Build,
        ["cloth"] = Cloths.Build,
        ["deck"] = Decks.Build,
        ["roof"] = Roofs.Build,
        ["hull"] = Hulls.Build,
    };

    /// <summary>
    /// Lamps and smokes are kept in the model's space even when a part carries them, while anchors
    /// are kept relative to their part.
    /// </summary>
    readonly List<Vector3> _lamps = [];
    readonly List<Vector3> _smokes = [];
    readonly List<ModelAnchor> _anchors = [];
    readonly List<ModelVariant> _variants = [];
    readonly Ground _ground = new();
    List<PartText> _parts = [];
    float _scale;
    int _nesting;
    bool _isSign;
    int _part = ModelLayout.Body;

    /// <summary>Numbers of the shapes under "sign: true", which tell from afar what a house is for.</summary>
    public HashSet<int> Signs { get; } = [];

    /// <summary>Numbers of the shapes that are decks.</summary>
    public HashSet<int> DeckShapes { get; } = [];

    /// <summary>Which of the sketch's faces belong to which part and variant.</summary>
    public List<(int Part, int Variant, int Start, int End)> Pieces { get; } = [];

    PartText? Part => _part == ModelLayout.Body ? null : _parts[_part];

    public static ModelLayout Layout(ModelTexts texts, string name)
    {
        var builder = new ModelBuilder(texts, null);
        var text = texts.Get(name);
        // The seed must be mixed just as ModelBaker mixes it: 'jit' throws its dice from it, and a
        // lamp in a group would otherwise stray to another spot than the shapes beside it.
        builder.AddModel(text, ModelItem.Mix((uint)text.Whole("seed", 0), name));
        return new()
        {
            Name = name,
            IsLarge = text.Flag("large"),
            Parts = [.. builder._parts.Select(part => new ModelPart(part.Name, part.Parent, part.Pivot))],
            Anchors = [.. builder._anchors.GroupBy(anchor => anchor.Name).SelectMany(Numbered)],
            Lamps = [.. builder._lamps],
            Smokes = [.. builder._smokes],
            Variants = [.. builder._variants],
            GroundPoints = [.. builder._ground.Points],
            GroundTriangles = [.. builder._ground.Triangles],
        };

        static IEnumerable<ModelAnchor> Numbered(IEnumerable<ModelAnchor> namesakes) => namesakes.Count() == 1
            ? namesakes
            : namesakes.Select((anchor, i) => anchor with { Name = $"{anchor.Name}_{i + 1}" });
    }

    public void AddModel(ModelItem text, uint seed)
    {
        _parts = PartText.ReadAll(text.Item("parts"));
        _scale = text.Number("scale", 1);
        if (_scale != 1 && _parts.Count > 0) throw text.Fault("a model with parts is written in its true size", "scale");
        // Bare pieces come first, and are added even when empty, because ModelBaker lights each
        // variant together with the bare faces it has already met.
        AddPiece(ModelLayout.Body, ModelPiece.Bare, text.Items("items"), seed);
        for (var i = 0; i < _parts.Count; i++) AddPiece(i, ModelPiece.Bare, _parts[i].Items, seed);

        var groups = text.Item("variants");
        foreach (var group in groups?.Names ?? [])
        {
            var variants = groups!.Item(group)!;
            foreach (var name in variants.Names)
            {
                // Listed before its items are added, since AddVariant takes the last index as the
                // variant's number.
                _variants.Add(new(group, name, IsFirst: name == variants.Names.First()));
                AddVariant(variants.Item(name)!, seed);
            }
        }
    }

    /// <summary>Items by the part that wears them; "items" are the body's. A mirrored part wears what its twin wears.</summary>
    void AddVariant(ModelItem text, uint seed)
    {
        for (var part = ModelLayout.Body; part < _parts.Count; part++)
        {
            // Asking for each part's written name also marks it as known, so that a name which
            // fits no part is refused below.
            var items = text.Items(part == ModelLayout.Body ? "items" : _parts[part].WrittenName);
            if (items.Length > 0) AddPiece(part, _variants.Count - 1, items, seed);
        }
        text.RefuseWhatWasNotAsked();
    }

    /// <summary>
    /// Scale and a mirrored part's flip along x act about the part's own origin; only then is the
    /// piece moved to the part's middle. The faces thus lie in the model's space while they are
    /// lit, and ToMesh takes the part's position off again. Without a sketch the stretch is 0 to 0.
    /// </summary>
    void AddPiece(int part, int variant, ModelItem[] items, uint seed)
    {
        _part = part;
        var start = sketch?.Faces.Count ?? 0;
        var place = Matrix4x4.CreateScale(Part is { IsMirrored: true } ? -_scale : _scale, _scale, _scale);
        Add(items, place * Matrix4x4.CreateTranslation(Part?.Middle ?? Vector3.Zero), seed);
        Pieces.Add((part, variant, start, sketch?.Faces.Count ?? 0));
    }

    void Add(ModelItem[] items, Matrix4x4 place, uint seed)
    {
        // The outermost list is the first level, so the thirteenth throws. Nothing else ends a
        // model that uses itself.
        if (++_nesting > DeepestNesting) throw items[0].Fault("models use each other in a circle");
        foreach (var item in items)
            if (sketch is not null || !item.Names.Any(Shapes.ContainsKey)) Add(item, place, seed);
        _nesting--;
    }

    /// <summary>
    /// An item gets its own place first, then 'turn' once for each copy before it, then the step,
    /// then the place of what holds it. With n 3, step [2, 0, 0] and turn [0, 30, 0], an item
    /// without 'at' stands at x 0, 2 and 4, turned by 0, 30 and 60 degrees. With an 'at' it also
    /// swings round the holder's origin.
    /// </summary>
    void Add(ModelItem item, Matrix4x4 outer, uint seed)
    {
        var own = PlaceOf(item);
        var mirror = item.Text("mirror");
        var copies = item.Item("rep");
        var count = copies?.Whole("n", 1) ?? 1;
        var (step, turn) = (copies?.Vector("step") ?? default, copies?.Vector("turn") ?? default);
        var stray = copies?.Number("jit", 0) ?? 0;
        copies?.RefuseWhatWasNotAsked();

        // Each item has dice of its own, so passing shapes over in the layout doesn't change where
        // the other items stray.
        var dice = new Dice((int)(seed ^ item.Seed));
        var next = Matrix4x4.Identity;
        for (var i = 0; i < count; i++)
        {
            var offset = new Vector3(dice.Range(-1f, 1f), 0, dice.Range(-1f, 1f)) * stray;
            var at = own * next * Matrix4x4.CreateTranslation(step * i + offset);
            // Copies lie 7919 apart and the mirror images take the next three numbers, so no two
            // copies of an item share a seed.
            var copySeed = (seed ^ item.Seed) + (uint)i * 7919;
            AddOne(item, at * outer, copySeed);
            if (mirror.Contains('x')) AddOne(item, at * Matrix4x4.CreateScale(-1, 1, 1) * outer, copySeed + 1);
            if (mirror.Contains('z')) AddOne(item, at * Matrix4x4.CreateScale(1, 1, -1) * outer, copySeed + 2);
            // 'xz' makes four in all: the item, its image across x, its image across z, and this
            // one across both.
            if (mirror == "xz") AddOne(item, at * Matrix4x4.CreateScale(-1, 1, -1) * outer, copySeed + 3);
            next *= Turn(turn);
        }
        // Must follow the copies, since a shape asks for its names only while it is being built.
        item.RefuseWhatWasNotAsked();
    }

    /// <summary>
    /// The flag reaches all that is nested in the item, where 'sign: false' can't clear it, and is
    /// put back for the items that follow.
    /// </summary>
    void AddOne(ModelItem item, Matrix4x4 place, uint seed)
    {
        var wasSign = _isSign;
        _isSign |= item.Flag("sign");
        AddByKind(item, place, seed);
        _isSign = wasSign;
    }

    /// <summary>
    /// The first kind found wins. Later ones are then never asked for, so an item with both 'use'
    /// and 'group' is refused.
    /// </summary>
    void AddByKind(ModelItem item, Matrix4x4 place, uint seed)
    {
        if (item.Has("use"))
        {
            var used = item.Text("use");
            if (!texts.Has(used)) throw item.Fault($"there is no model '{used}'", "use");
            // Only the used model's items and scale count here; its parts and variants are not
            // added.
            var model = texts.Get(used);
            Add(model.Items("items"), Matrix4x4.CreateScale(model.Number("scale", 1)) * place, seed);
        }
        else if (item.Has("group")) Add(item.Items("group"), place, seed);
        else if (item.Has("lamp")) _lamps.Add(place.Translation);
        else if (item.Has("smoke")) _smokes.Add(place.Translation);
        else if (item.Has("anchor")) AddAnchor(item.Text("anchor"), place);
        else if (item.Has("ground")) _ground.Add(item, place);
        else AddShape(item, place, seed);
    }

    /// <summary>
    /// Matrices act on row vectors, so the third row shows where the item's z axis points: along z
    /// gives 0 degrees, along x gives 90.
    /// </summary>
    void AddAnchor(string name, Matrix4x4 place) => _anchors.Add(new(
        Part is { IsMirrored: true } ? PartText.Other(name) : name,
        _part,
        place.Translation - (Part?.Middle ?? Vector3.Zero),
        MathF.Atan2(place.M31, place.M33) * Angles.ToDegrees));

    /// <summary>
    /// Each copy and mirror image gets a number of its own, so that the far form can drop one and
    /// keep the others. Number, place and paint must be set before the shape is built, as it gets
    /// nothing but the item and the sketch.
    /// </summary>
    void AddShape(ModelItem item, Matrix4x4 place, uint seed)
    {
        // Without a sketch only items that name no shape come this far, so this throws before the
        // sketch is touched.
        var kind = item.Names.FirstOrDefault(Shapes.ContainsKey)
            ?? throw item.Fault("no shape is named here: " + string.Join(", ", Shapes.Keys));
        sketch!.Shape++;
        if (_isSign) Signs.Add(sketch.Shape);
        if (kind == "deck") DeckShapes.Add(sketch.Shape);
        sketch.Place = place;
        sketch.Paint = PaintOf(item, seed);
        Shapes[kind](item, sketch);
    }

    /// <summary>
    /// A 'glow' above 0 replaces the finish of the colours in 'c' and 'c2' alike; otherwise the
    /// palette's own finish stands.
    /// </summary>
    Paint PaintOf(ModelItem item, uint seed)
    {
        var glow = item.Number("glow", 0);
        var colours = item.Words("c").Select(Pigment).ToArray();
        if (colours.Length == 0) throw item.Fault("'c' names the colours");
        return new(colours, [.. item.Words("c2").Select(Pigment)], item.Number("vary", 0.08f), new((int)seed));

        Pigment Pigment(string name)
        {
            var tone = sketch!.Pigment(name, item);
            return glow > 0 ? tone with { Finish = Finish.Glow(glow) } : tone;
        }
    }

    /// <summary>
    /// Size, then turning, then moving: 'scale' stretches along the item's own axes and leaves 'at'
    /// as written.
    /// </summary>
    static Matrix4x4 PlaceOf(ModelItem item)
    {
        var scale = item.Has("scale") ? item.Numbers("scale", 1, 3) : [1];
        var size = scale.Length == 3 ? new Vector3(scale[0], scale[1], scale[2]) : new Vector3(scale[0]);
        return Matrix4x4.CreateScale(size) * Turn(item.Vector("rot")) * Matrix4x4.CreateTranslation(item.Vector("at"));
    }

    static Matrix4x4 Turn(Vector3 degrees) => Matrix4x4.CreateFromQuaternion(Angles.FromEuler(degrees));
}
