namespace WrackleGame;

/// <summary>A part of the UI that is shown in the game, on the world map, or in both.</summary>
public sealed class UIElementsLayer : UiElement
{
    /// <summary>The HUD, the bars and the dock: what a scene of the story is seen without.</summary>
    public const UIElementsLayerID PlayLayers = UIElementsLayerID.HUD | UIElementsLayerID.HUD_Sticky
        | UIElementsLayerID.BottomBar_Game | UIElementsLayerID.BottomBar_WorldMap | UIElementsLayerID.Panels_Background;

    [Authored] UIElementsLayerID _layerID;

    public UIElementsLayerID LayerID => _layerID;

    public void SetInputsActive(bool active)
    {
        if (TryGet<Canvas>(out var canvas)) canvas.CatchesPointer = active;
    }
}
