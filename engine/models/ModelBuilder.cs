using System.Numerics;

namespace Keel;

/// <summary>
/// Walks through a model's items, with their copies, mirrors, groups and models within models, and lets each shape add its faces.
/// </summary>
sealed class ModelBuilder(ModelTexts texts, Sketch sketch)
{
    const int DeepestNesting = 12;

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

    int _nesting;
    bool _isSign;
    int _partIndex = -1;
    PartText? _part;

    /// <summary>Numbers of the shapes under "sign: true", which tell from afar what a house is for.</summary>
    public HashSet<int> Signs { get; } = [];

    public List<Vector3> Lamps { get; } = [];
    public List<Vector3> Smokes { get; } = [];
    public List<ModelAnchor> Anchors { get; } = [];

    public void AddPart(int index, PartText part, uint seed)
    {
        (_partIndex, _part) = (index, part);
        Add(part.Items, Matrix4x4.CreateScale(part.IsMirrored ? -1 : 1, 1, 1) * Matrix4x4.CreateTranslation(part.Middle), seed);
        (_partIndex, _part) = (-1, null);
    }

    public void Add(ModelItem[] items, Matrix4x4 place, uint seed)
    {
        if (++_nesting > DeepestNesting) throw items[0].Fault("models use each other in a circle");
        foreach (var item in items) Add(item, place, seed);
        _nesting--;
    }

    void Add(ModelItem item, Matrix4x4 outer, uint seed)
    {
        var own = PlaceOf(item);
        var mirror = item.Text("mirror");
        var copies = item.Item("rep");
        var count = copies?.Whole("n", 1) ?? 1;
        var (step, turn, stray) = (copies?.Vector("step") ?? default, copies?.Vector("turn")
            ?? default, copies?.Number("jit", 0) ?? 0);
        copies?.RefuseWhatWasNotAsked();

        var dice = new Dice((int)(seed ^ item.Seed));
        var next = Matrix4x4.Identity;
        for (var i = 0; i < count; i++)
        {
            var offset = new Vector3(dice.Range(-1f, 1f), 0, dice.Range(-1f, 1f)) * stray;
            var at = own * next * Matrix4x4.CreateTranslation(step * i + offset);
            var copySeed = (seed ^ item.Seed) + (uint)i * 7919;
            AddOne(item, at * outer, copySeed);
            if (mirror.Contains('x')) AddOne(item, at * Matrix4x4.CreateScale(-1, 1, 1) * outer, copySeed + 1);
            if (mirror.Contains('z')) AddOne(item, at * Matrix4x4.CreateScale(1, 1, -1) * outer, copySeed + 2);
            if (mirror == "xz") AddOne(item, at * Matrix4x4.CreateScale(-1, 1, -1) * outer, copySeed + 3);
            next *= Turn(turn);
        }
        item.RefuseWhatWasNotAsked();
    }

    void AddOne(ModelItem item, Matrix4x4 place, uint seed)
    {
        var wasSign = _isSign;
        _isSign |= item.Flag("sign");
        AddByKind(item, place, seed);
        _isSign = wasSign;
    }

    void AddByKind(ModelItem item, Matrix4x4 place, uint seed)
    {
        if (item.Has("use"))
        {
            if (!texts.TryGet(item.Text("use"), out var model))
                throw item.Fault($"there is no model '{item.Text("use")}'", "use");
            Add(model.Items("items"), place, seed);
        }
        else if (item.Has("group")) Add(item.Items("group"), place, seed);
        else if (item.Has("lamp")) Lamps.Add(place.Translation);
        else if (item.Has("smoke")) Smokes.Add(place.Translation);
        else if (item.Has("anchor")) AddAnchor(item.Text("anchor"), place);
        else AddShape(item, place, seed);
    }

    void AddAnchor(string name, Matrix4x4 place) => Anchors.Add(new(
        _part is { IsMirrored: true } ? PartText.Other(name) : name,
        _partIndex,
        place.Translation - (_part?.Middle ?? Vector3.Zero),
        MathF.Atan2(place.M31, place.M33) * Angles.ToDegrees));

    void AddShape(ModelItem item, Matrix4x4 place, uint seed)
    {
        var kind = item.Names.FirstOrDefault(Shapes.ContainsKey)
            ?? throw item.Fault("no shape is named here: " + string.Join(", ", Shapes.Keys));
        sketch.Shape++;
        if (_isSign) Signs.Add(sketch.Shape);
        sketch.Place = place;
        sketch.Paint = PaintOf(item, seed);
        Shapes[kind](item, sketch);
    }

    Paint PaintOf(ModelItem item, uint seed)
    {
        var glow = item.Number("glow", 0);
        var colours = item.Words("c").Select(Pigment).ToArray();
        if (colours.Length == 0) throw item.Fault("'c' names the colours");
        return new(colours, [.. item.Words("c2").Select(Pigment)], item.Number("vary", 0.08f), new((int)seed));

        Pigment Pigment(string name)
        {
            var tone = sketch.Pigment(name, item);
            return glow > 0 ? tone with { Finish = Finish.Glow(glow) } : tone;
        }
    }

    static Matrix4x4 PlaceOf(ModelItem item)
    {
        var scale = item.Has("scale") ? item.Numbers("scale", 1, 3) : [1];
        var size = scale.Length == 3 ? new Vector3(scale[0], scale[1], scale[2]) : new Vector3(scale[0]);
        return Matrix4x4.CreateScale(size) * Turn(item.Vector("rot")) * Matrix4x4.CreateTranslation(item.Vector("at"));
    }

    static Matrix4x4 Turn(Vector3 degrees) => Matrix4x4.CreateFromQuaternion(Angles.FromEuler(degrees));
}
