/*
 * Builds a see-through copy of one of a building's looks under a Transform of its own, and colours
 * it by whether it may be placed. SetValid takes the verdict on the place, repaints when the shown
 * colour changes and can turn the look to match the town's engine.
 */
namespace WrackleGame;

/// <summary>The see-through building that follows the pointer.</summary>
public class BuildablePreview
{
    readonly VisualPrefabPreviewSettings _previewSettings;
    /// <summary>
    /// Null until the first SetValid, so that either colour differs from it and gets painted.
    /// </summary>
    bool? _shownValid;

    public BuildablePreview(Buildable buildable, VisualPrefabPreviewSettings previewSettings, int visualIndex)
    {
        (Properties, _previewSettings) = (buildable.Properties, previewSettings);
        VisualIndex = buildable.ReturnVisualIndex(visualIndex);
        // Uses the resolved index, since ReturnVisualIndex may draw a look at random and
        // VisualIndex must name the one shown.
        Visual = previewSettings.InstantiatePreview(buildable.ReturnVisual(VisualIndex));
        Visual.Transform.SetParent(Transform, keepWorld: false);
        Visual.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }

    public Transform Transform { get; } = new SceneObject("Buildable Preview").Transform;

    public BuildableProperties Properties { get; }

    public int VisualIndex { get; }

    public VisualPrefab Visual { get; }

    /// <summary>It may stand where it is.</summary>
    public bool IsValid { get; private set; }

    /// <summary>It shows the colour that promises a click would place it.</summary>
    public bool LooksValid => _shownValid ?? false;

    public void SetValid(bool isValid)
    {
        // With the pointer off the world, a good place gives IsValid true but LooksValid false.
        var looksValid = isValid && !WrackleInputManager.IsPointerOffWorld;
        if (_shownValid != looksValid) _previewSettings.SetValid(Visual, looksValid);
        (IsValid, _shownValid) = (isValid, looksValid);
        if (Properties.VisualMatchesTownheartOrientation && Community.PlayerCommunity?.Engine.OrNull() is { } engine)
            Visual.Transform.Rotation = Angles.LookRotation(engine.Transform.Forward);
    }

    public virtual void Destroy() => Transform.SceneObject.Destroy();
}
