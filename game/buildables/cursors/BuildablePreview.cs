namespace WrackleGame;

/// <summary>The see-through building that follows the pointer, with the footprint that it would take.</summary>
public class BuildablePreview
{
    readonly VisualPrefabPreviewSettings _previewSettings;
    bool? _shownValid;

    public BuildablePreview(Buildable buildable, VisualPrefabPreviewSettings previewSettings, int visualIndex)
    {
        (Properties, _previewSettings) = (buildable.Properties, previewSettings);
        VisualIndex = buildable.ReturnVisualIndex(visualIndex);
        Visual = previewSettings.InstantiatePreview(buildable.ReturnVisual(VisualIndex));
        Visual.Transform.SetParent(Transform, keepWorld: false);
        Visual.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        foreach (var point in Properties.Outline) AddOutlineCorner(point.Vector3TopDown(0));
        Polygon.Initialize(Transform, OutlineCorners);
    }

    public Transform Transform { get; } = new SceneObject("Buildable Preview").Transform;

    public BuildableProperties Properties { get; }

    public int VisualIndex { get; }

    public VisualPrefab Visual { get; }

    public List<Transform> OutlineCorners { get; } = [];

    public Polygon Polygon { get; } = new();

    /// <summary>It may stand where it is.</summary>
    public bool IsValid { get; private set; }

    /// <summary>It shows the colour that promises a click would place it.</summary>
    public bool LooksValid => _shownValid ?? false;

    public void SetValid(bool isValid)
    {
        var looksValid = isValid && !WrackleInputManager.IsPointerOffWorld;
        if (_shownValid != looksValid) _previewSettings.SetValid(Visual, looksValid);
        (IsValid, _shownValid) = (isValid, looksValid);
        if (Properties.VisualMatchesTownheartOrientation && Community.PlayerCommunity?.Engine.OrNull() is { } engine)
            Visual.Transform.Rotation = Angles.LookRotation(engine.Transform.Forward);
    }

    public virtual void Destroy() => Transform.SceneObject.Destroy();

    void AddOutlineCorner(Vector3 localPosition)
    {
        var corner = new SceneObject($"PreviewCorner_{OutlineCorners.Count}", Transform).Transform;
        corner.LocalPosition = localPosition;
        OutlineCorners.Add(corner);
    }
}
