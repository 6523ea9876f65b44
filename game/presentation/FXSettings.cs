/*
 * Hands out the authored text popup prefab through a read-only property.
 */
namespace WrackleGame;

/// <summary>The game's visual effects.</summary>
public sealed class FXSettings : Asset
{
    [Authored] TextPopup _textPopupPrefab = null!;

    public TextPopup TextPopupPrefab => _textPopupPrefab;
}
