namespace WrackleGame;

/// <summary>How something looks while the player is still choosing its place.</summary>
public sealed class VisualPrefabPreviewSettings : Asset
{
    /// <summary>By itself the see-through look of a plan.</summary>
    [Authored] Material? _material;
    [Authored] Color _validColor = Color.White;
    [Authored] Color _invalidColor = Color.White;

    /// <summary>The finished stage, without what only a finished building has.</summary>
    public VisualPrefab InstantiatePreview(VisualPrefab template)
    {
        var preview = template.Instantiate();
        preview.SetProgress(1);
        preview.EnableShowOnCompleteVisuals(false);
        preview.SetReplacementMaterial(_material ?? Material.Preview);
        foreach (var lamp in preview.GetAllInChildren<Light>(includeInactive: true)) lamp.SceneObject.SetActive(false);
        return preview;
    }

    public void SetValid(VisualPrefab preview, bool isValid) => preview.SetColor(isValid ? _validColor : _invalidColor);
}
