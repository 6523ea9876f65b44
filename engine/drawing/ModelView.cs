using System.Numerics;

namespace Keel;

/// <summary>
/// Shows a baked model: its own mesh, a child object for each moving part (named and nested as in the model),
/// its anchors and its lamps.
/// </summary>
public sealed class ModelView : Component
{
    /// <summary>A name in content/models.</summary>
    [Authored] string _model = "";

    /// <summary>What it wears instead of the model's usual colours, by slot: coat, hat.</summary>
    [Authored] Dictionary<string, Color> _colors = [];

    readonly List<SceneObject> _parts = [];
    readonly List<SceneObject> _points = [];
    Model? _shown;

    public Model? Model
    {
        get => _shown;
        set
        {
            if (ReferenceEquals(_shown, value)) return;
            _shown = value;
            Build();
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

    /// <summary>What a scene shows is baked side by side, not one by one as its objects are made.</summary>
    internal static void Prepare(Template scene)
    {
        if (!Models.IsOpen) return;
        var views = scene.Roots.SelectMany(root => root.GetAllInChildren<ModelView>(includeInactive: true));
        try { Models.Library.Prepare(views.Select(view => view._model).Where(name => name.Length > 0).Distinct()); }
        catch (AggregateException) { /* The view that wants a broken model says so itself. */ }
    }

    protected internal override void OnCreated()
    {
        if (_shown is null && _model.Length > 0 && Models.IsOpen) Model = Models.Get(_model);
    }

    void Build()
    {
        foreach (var made in _parts.Concat(_points)) made.Destroy();
        _parts.Clear();
        _points.Clear();
        if (_shown is null) return;

        if (_shown.Low.TriangleCount > 0) (TryGet<MeshRenderer>(out var own) ? own : Add<MeshRenderer>()).Forms = _shown;
        foreach (var part in _shown.Parts)
        {
            var made = new SceneObject(part.Name, part.Parent < 0 ? Transform : _parts[part.Parent].Transform)
            {
                Layer = SceneObject.Layer,
            };
            made.Transform.LocalPosition = part.Pivot;
            made.Add<MeshRenderer>().Forms = part;
            _parts.Add(made);
        }
        if (_colors.Count > 0) Dress();
        foreach (var anchor in _shown.Anchors)
            AddPoint(anchor.Name, anchor.Part < 0 ? Transform : _parts[anchor.Part].Transform, anchor.Position, anchor.Turn);
        foreach (var lamp in _shown.Lamps) AddPoint("Lamp", Transform, lamp, 0).Add<Light>();
    }

    SceneObject AddPoint(string name, Transform parent, Vector3 position, float turn)
    {
        var point = new SceneObject(name, parent);
        point.Transform.SetLocalPose(position, Angles.FromEuler(0, turn, 0));
        _points.Add(point);
        return point;
    }

    void Dress()
    {
        var slots = Models.Library.Slots;
        var colors = new SlotColors([.. slots.Select(slot => slot.Usual)]);
        for (var i = 0; i < slots.Count; i++)
            if (_colors.TryGetValue(slots[i].Name, out var color)) colors.Set(i, color);
        foreach (var mesh in Meshes) mesh.Colors = colors;
    }
}
