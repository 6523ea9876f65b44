/*
 * Shows a generator node's icon and label at its position and returns the scene object, so the
 * caller can destroy it later.
 */
namespace WrackleGame;

public sealed class DebugMapNode : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _label = null!;

    public SceneObject Initialize(TileGeneratorNode node)
    {
        _icon.OverrideSprite = node.Icon;
        _label.Text = node.Label;
        RectTransform.AnchoredPosition = node.Position;
        return SceneObject;
    }
}
