namespace WrackleGame;

[Flags]
public enum UIElementsLayerID
{
    HUD = 1,
    Panels_Background = 2,
    Dialogue = 4,
    BottomBar_Game = 8,
    BottomBar_WorldMap = 16,
    Panels_Foreground = 32,
    HUD_Sticky = 64,
    CharacterPortrait = 128,
    Panels_Sticky = 256,
}

/// <summary>A part of the UI that is shown in the game, on the world map, or in both.</summary>
public sealed class UIElementsLayer : UiElement
{
    [Authored] UIElementsLayerID _layerID;

    public UIElementsLayerID LayerID => _layerID;

    public void SetInputsActive(bool active)
    {
        if (TryGet<Canvas>(out var canvas)) canvas.CatchesPointer = active;
    }
}

public sealed partial class UIManager
{
    [Authored] UIElementsLayerID _gameDefaultActiveUILayers = (UIElementsLayerID)(-1);
    [Authored] UIElementsLayerID _worldMapDefaultActiveUILayers;

    readonly List<UIElementsLayer> _uiLayers = [];

    public void SetUILayersActive(UIElementsLayerID layerMask, bool active, UIElementsLayerID exceptMask = 0)
    {
        if (active) layerMask &= _mode == UIState.Map ? _worldMapDefaultActiveUILayers : _gameDefaultActiveUILayers;
        layerMask &= ~exceptMask;
        foreach (var layer in _uiLayers)
            if ((layer.LayerID & ~layerMask) == 0) layer.SceneObject.SetActive(active);
    }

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
        SetUILayersActive(_worldMapDefaultActiveUILayers, true);
    }
}
