namespace Keel;

/// <summary>
/// Shows a model. Its moving parts, anchors and lamps are child objects, named and nested as in the model, also in a template
/// and without a window; only the meshes wait until there is one.
/// </summary>
public sealed class ModelView : Component, IChecked
{
    public const int FinishedStage = BuildStages.Finished;

    /// <summary>A name in content/models.</summary>
    [Authored] string _model = "";

    /// <summary>What it wears instead of the model's usual colours, by slot: coat, hat.</summary>
    [Authored] Dictionary<string, Color> _colors = [];

    /// <summary>What it wears instead of each group's first variant.</summary>
    [Authored] Dictionary<string, string> _variants = [];

    [Authored, Limit(0, FinishedStage)] int _stage = FinishedStage;

    ModelTree? _tree;
    Model? _baked;
    SlotColors? _slotColors;

    /// <summary>Empty shows nothing. Parts and anchors that both models have stay, with whatever hangs on them.</summary>
    public string ModelName
    {
        get => _model;
        set
        {
            if (value != _model) Swap(value.Length == 0 ? ModelLayout.None : Models.Layout(value), null);
        }
    }

    /// <summary>None without a window.</summary>
    public Model? Model
    {
        get => _baked;
        set
        {
            if (value is null || value != _baked) Swap(value?.Layout ?? ModelLayout.None, value);
        }
    }

    public ModelLayout Layout => Tree.Layout;

    /// <summary>How much of it stands: from 0, the bare deck, to <see cref="FinishedStage"/>.</summary>
    public int Stage
    {
        get => _stage;
        set
        {
            value = Math.Clamp(value, 0, FinishedStage);
            if (value == _stage) return;
            _stage = value;
            Show();
        }
    }

    /// <summary>In the model's order of parts.</summary>
    public IReadOnlyList<SceneObject> Parts => Tree.Parts;

    /// <summary>The model's own mesh first, then its parts.</summary>
    public IEnumerable<MeshRenderer> Meshes
    {
        get
        {
            if (TryGet<MeshRenderer>(out var own)) yield return own;
            foreach (var part in Parts)
                if (part.TryGet<MeshRenderer>(out var mesh)) yield return mesh;
        }
    }

    ModelTree Tree => _tree ??= new(SceneObject, _model.Length == 0 ? ModelLayout.None : Models.Layout(_model));

    protected internal override void OnCreated()
    {
        // The copy of a moving figure would take the pose of that moment for its rest.
        Tree.Rest();
        Show();
    }

    /// <summary>The stage for a progress from 0 to 1; only 1 is finished.</summary>
    public static int StageAt(float progress) => (int)(Math.Clamp(progress, 0, 1) * FinishedStage);

    /// <summary>A part or an anchor, however deep it hangs.</summary>
    [OnlyAlive]
    public Transform? Find(string name) => Tree.Find(name);

    /// <summary>The anchors of one name, in their order: "shelf" gives shelf_1, shelf_2.</summary>
    public List<Transform> Anchors(string name) =>
        [.. Layout.Anchors.Where(anchor => anchor.IsOneOf(name)).Select(anchor => Find(anchor.Name)).OfType<Transform>()];

    /// <param name="variant">Empty leaves the group off.</param>
    public void SetVariant(string group, string variant)
    {
        if (_variants.TryGetValue(group, out var worn) && worn == variant) return;
        if (!Layout.HasVariant(group, variant))
        {
            Log.Error(NoVariant(group, variant), this);
            return;
        }
        _variants[group] = variant;
        Show();
    }

    /// <summary>The variant of the group that is shown; empty for none.</summary>
    public string VariantOf(string group) =>
        _variants.GetValueOrDefault(group) ?? Array.Find(Layout.Variants, variant => variant.Group == group)?.Name ?? "";

    public void SetColor(string slot, Color color)
    {
        if (!IsSlot(slot))
        {
            Log.Error(NoSlot(slot), this);
            return;
        }
        _colors[slot] = color;
        if (_baked is not null) Dress();
    }

    public IEnumerable<string> FindFaults()
    {
        var faults = _model.Length == 0 ? [] : Models.FindFaults(_model).ToList();
        if (faults.Count > 0) return faults;
        faults.AddRange(_colors.Keys.Where(slot => !IsSlot(slot)).Select(NoSlot));
        foreach (var (group, variant) in _variants)
            if (!Layout.HasVariant(group, variant)) faults.Add(NoVariant(group, variant));
        return faults;
    }

    /// <summary>What a scene shows is baked side by side, not one by one as its objects are made.</summary>
    internal static void Prepare(Template scene)
    {
        if (!Models.IsOpen) return;
        var views = scene.Roots.SelectMany(root => root.GetAllInChildren<ModelView>(includeInactive: true));
        try { Models.Library.Prepare(views.Select(view => view._model).Where(name => name.Length > 0).Distinct()); }
        catch (AggregateException) { /* The view that wants a broken model says so itself. */ }
    }

    void Swap(ModelLayout layout, Model? baked)
    {
        Tree.RemoveAllBut(layout);
        (_model, _baked, _tree) = (layout.Name, baked, new(SceneObject, layout));
        _tree.Rest();
        Show();
        GetInParents<Animator>()?.FindPartsAgain();
    }

    void Show()
    {
        if (!SceneObject.IsInPlay) return;
        foreach (var lamp in Tree.Lamps) lamp.SceneObject.SetActive(_stage == FinishedStage);
        if (_baked is null && _model.Length > 0 && Models.IsOpen) _baked = Models.Get(_model);
        ShowPart(SceneObject, ModelLayout.Body);
        for (var i = 0; i < Parts.Count; i++) ShowPart(Parts[i], i);
        if (_baked is not null && _colors.Count > 0) Dress();
    }

    void ShowPart(SceneObject target, int part)
    {
        var forms = _baked?.FormsOf(part, _variants, _stage) is { Low.TriangleCount: > 0 } seen ? seen : null;
        if (target.TryGet<MeshRenderer>(out var mesh)) mesh.Forms = forms;
        // Also for what is still to be built, so that whoever tints or outlines the meshes finds them all.
        else if (_baked?.FormsOf(part, _variants) is { Low.TriangleCount: > 0 })
            (mesh = target.Add<MeshRenderer>()).Forms = forms;
        if (mesh.Exists()) mesh.SizeOfWhole = Parts.Count == 0 ? 0 : _baked?.Size ?? 0;
    }

    void Dress()
    {
        var slots = Models.Slots;
        _slotColors ??= new([.. slots.Select(slot => slot.Usual)]);
        for (var i = 0; i < slots.Count; i++)
            if (_colors.TryGetValue(slots[i].Name, out var color)) _slotColors.Set(i, color);
        foreach (var mesh in Meshes) mesh.Colors = _slotColors;
    }

    static bool IsSlot(string name) => Models.Slots.Any(slot => slot.Name == name);

    static string NoSlot(string name) =>
        $"there is no colour slot '{name}'{Spelling.Suggest(name, Models.Slots.Select(slot => slot.Name))}";

    string NoVariant(string group, string name)
    {
        var known = Layout.Variants.Select(variant => $"{variant.Group}: {variant.Name}");
        return $"the model '{_model}' has no variant '{group}: {name}'{Spelling.Suggest($"{group}: {name}", known)}";
    }
}
