namespace WrackleGame;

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
