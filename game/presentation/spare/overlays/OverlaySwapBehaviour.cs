namespace WrackleGame;

/// <summary>Looks different under one overlay.</summary>
public abstract class OverlaySwapBehaviour : Component
{
    [Authored] Overlays.Type _type;

    protected override void OnEnabled()
    {
        OnOverlayToggled(null);
        GameEventDispatcher.AddListener(GameEventType.OverlayUpdate, OnOverlayToggled);
    }

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.OverlayUpdate, OnOverlayToggled);

    protected abstract void Swap(bool isUnderOverlay);

    void OnOverlayToggled(GameEvent? gameEvent) => Swap(Overlays.OverlayType == _type);
}

/// <summary>Moves its own object to a layer, such as the one that the overlay's camera draws on top.</summary>
public sealed class OverlayLayerSwap : OverlaySwapBehaviour
{
    /// <summary>A mask: its highest layer counts.</summary>
    [Authored] int _overlayLayer;

    int _startLayer;

    protected override void OnCreated() => _startLayer = SceneObject.Layer;

    protected override void Swap(bool isUnderOverlay) =>
        SceneObject.Layer = isUnderOverlay ? VessaLayerHelper.ToLayer(_overlayLayer) : _startLayer;
}

public sealed class OverlayMaterialSwap : OverlaySwapBehaviour
{
    [Authored] Material _overlayMaterial = null!;
    [Authored] MeshRenderer _meshRenderer = null!;

    Material _startMaterial = null!;

    protected override void OnCreated() => _startMaterial = _meshRenderer.Material;

    protected override void Swap(bool isUnderOverlay) =>
        _meshRenderer.Material = isUnderOverlay ? _overlayMaterial : _startMaterial;
}
