namespace Keel;

/// <summary>The baked meshes that one variant, or the bare model, adds to one part.</summary>
sealed record ModelPiece(int Part, int Variant, ModelForms Forms)
{
    /// <summary>In place of a variant's index: what is there whatever is worn.</summary>
    public const int Bare = -1;
}

/// <summary>A baked model. Its own forms are those of its bare body: without the moving parts and the variants.</summary>
public sealed class Model : ModelForms
{
    readonly ILookup<int, ModelPiece> _pieces;

    // Equal looks share their meshes and so are drawn in one go; a look that nobody wears any more is forgotten.
    readonly Dictionary<(int Part, string Variants), WeakReference<ModelForms>> _dressed = [];
    readonly Dictionary<(ModelForms Finished, int Stage), ModelForms> _unfinished = [];
    BuildStages? _stages;
    float? _size;

    internal Model(ModelLayout layout, ModelPiece[] pieces) : base(detail => pieces[0].Forms[detail]) =>
        (Layout, _pieces) = (layout, pieces.ToLookup(piece => piece.Part));

    public ModelLayout Layout { get; }

    public string Name => Layout.Name;

    /// <summary>From end to end of its bare body and parts, in metres.</summary>
    public float Size => _size ??= _pieces.SelectMany(pieces => pieces).Where(piece => piece.Forms.Low.TriangleCount > 0)
        .Aggregate(Bounds.Empty, (whole, piece) => whole
            .Include(piece.Forms.Low.Bounds.Min + Layout.PositionOf(piece.Part))
            .Include(piece.Forms.Low.Bounds.Max + Layout.PositionOf(piece.Part))).Size.Length();

    /// <summary>A part, or <see cref="ModelLayout.Body"/>, joined with what it wears.</summary>
    /// <param name="variants">By group; a group that isn't named shows its first.</param>
    public ModelForms FormsOf(int part, IReadOnlyDictionary<string, string>? variants = null)
    {
        var shown = _pieces[part].Where(piece => piece.Variant == ModelPiece.Bare || Layout.IsShown(piece.Variant, variants));
        ModelPiece[] pieces = [.. shown];
        if (pieces is [var bare]) return part == ModelLayout.Body ? this : bare.Forms;

        var look = (part, string.Join(' ', pieces.Select(piece => piece.Variant)));
        lock (_dressed)
        {
            if (_dressed.TryGetValue(look, out var known) && known.TryGetTarget(out var forms)) return forms;
            forms = OnDemand(detail => Join([.. pieces.Select(piece => piece.Forms[detail])]));
            _dressed[look] = new(forms);
            return forms;
        }
    }

    /// <summary>As much of a part as stands at a stage of building.</summary>
    public ModelForms FormsOf(int part, IReadOnlyDictionary<string, string>? variants, int stage)
    {
        var finished = FormsOf(part, variants);
        if (stage >= BuildStages.Finished) return finished;
        if (_unfinished.TryGetValue((finished, stage), out var known)) return known;
        var stages = _stages ??= new(this);
        return _unfinished[(finished, stage)] = OnDemand(detail => stages.Cut(finished[detail], Layout.PositionOf(part), stage));
    }

    static Mesh Join(Mesh[] meshes)
    {
        var vertices = new MeshVertex[meshes.Sum(mesh => mesh.Vertices.Length)];
        var indices = new uint[meshes.Sum(mesh => mesh.Indices.Length)];
        var (firstVertex, nextIndex) = (0, 0);
        foreach (var mesh in meshes)
        {
            mesh.Vertices.CopyTo(vertices, firstVertex);
            foreach (var index in mesh.Indices) indices[nextIndex++] = (uint)firstVertex + index;
            firstVertex += mesh.Vertices.Length;
        }
        return new(vertices, indices);
    }
}
