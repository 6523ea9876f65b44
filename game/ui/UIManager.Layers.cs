/*
 * Switches UI layers on and off by mask, and swaps between the default sets of the game and the
 * world map.
 */
namespace WrackleGame;

public sealed partial class UIManager
{
    /// <summary>
    /// -1 has all bits set, so unless authored otherwise no layer is held back in the game.
    /// </summary>
    [Authored] UIElementsLayerID _gameDefaultActiveUILayers = (UIElementsLayerID)(-1);
    [Authored] UIElementsLayerID _worldMapDefaultActiveUILayers;

    readonly List<UIElementsLayer> _uiLayers = [];

    public void SetUILayersActive(UIElementsLayerID layerMask, bool active, UIElementsLayerID exceptMask = 0)
    {
        // Only showing is limited to the current mode's defaults; hiding reaches any layer.
        if (active) layerMask &= _mode == UIState.Map ? _worldMapDefaultActiveUILayers : _gameDefaultActiveUILayers;
        layerMask &= ~exceptMask;
        // All bits of a layer must lie in the mask: a layer with 65 is left alone by mask 1.
        foreach (var layer in _uiLayers)
            if ((layer.LayerID & ~layerMask) == 0) layer.SceneObject.SetActive(active);
    }

    public bool IsUILayerActive(UIElementsLayerID id) =>
        _uiLayers.Exists(layer => layer.LayerID == id && layer.SceneObject.ActiveSelf);

    public void SetUILayersInteractable(UIElementsLayerID layerMask, bool interactable)
    {
        foreach (var layer in _uiLayers)
            if ((layer.LayerID & ~layerMask) == 0) layer.SetInputsActive(interactable);
    }

    void ActivateGameUILayers()
    {
        SetUILayersActive(_worldMapDefaultActiveUILayers, false, _gameDefaultActiveUILayers);
        SetUILayersActive(_gameDefaultActiveUILayers, true);
    }

    void ActivateWorldMapUILayers()
    {
        SetUILayersActive(_gameDefaultActiveUILayers, false, _worldMapDefaultActiveUILayers);
        // The mode must be Map by now, or only layers in both default sets come on.
        SetUILayersActive(_worldMapDefaultActiveUILayers, true);
    }
}
