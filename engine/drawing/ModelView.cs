namespace Keel;

/// <summary>
/// Shows a baked model: its own mesh, a child object for each moving part (named and nested as in the model), and its lamps.
/// </summary>
public sealed class ModelView : Component
{
    readonly List<SceneObject> _parts = [];
    Model? _model;

    public Model? Model
    {
        get => _model;
        set
        {
            if (ReferenceEquals(_model, value)) return;
            _model = value;
            if (SceneObject.IsInPlay) Build();
        }
    }

    /// <summary>In the model's order of parts.</summary>
    public IReadOnlyList<SceneObject> Parts => _parts;

    /// <summary>The model's own mesh first, then its parts.</summary>
    public IEnumerable<MeshRenderer> Meshes
    {
        get
        {
            if (TryGet<MeshRenderer>(out var own)) yield return own;
            foreach (var part in _parts)
                if (part.TryGet<MeshRenderer>(out var mesh)) yield return mesh;
        }
    }

    protected internal override void OnCreated()
    {
        if (_parts.Count == 0) Build();
    }

    void Build()
    {
        foreach (var part in _parts) part.Destroy();
        _parts.Clear();
        if (_model is null) return;

        if (_model.Low.TriangleCount > 0) (TryGet<MeshRenderer>(out var own) ? own : Add<MeshRenderer>()).Forms = _model;
        foreach (var part in _model.Parts)
        {
            var made = new SceneObject(part.Name, part.Parent < 0 ? Transform : _parts[part.Parent].Transform) { Layer = SceneObject.Layer };
            made.Transform.LocalPosition = part.Pivot;
            made.Add<MeshRenderer>().Forms = part;
            _parts.Add(made);
        }
        foreach (var lamp in _model.Lamps)
        {
            var made = new SceneObject("Lamp", Transform);
            made.Transform.LocalPosition = lamp;
            made.Add<Light>();
        }
    }
}
