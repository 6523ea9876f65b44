namespace WrackleGame;

/// <summary>One item as it stands on a shelf or lies in a drifter's arms.</summary>
public sealed class StorageVisual : VisualPrefab, IOutlineRenderControllerProvider
{
    [Authored] bool _addOutlineRendererController = true;

    public ItemProperties ItemProperties { get; private set; } = null!;

    public OutlineRenderController? OutlineController { get; private set; }

    public void Initialize(ItemProperties itemProperties)
    {
        ItemProperties = itemProperties;
        SceneObject.Name = nameof(StorageVisual) + itemProperties.Name;
        if (_addOutlineRendererController) OutlineController = Get<OutlineRenderController>() ?? Add<OutlineRenderController>();
    }
}
