/*
 * Holds the authored values that CursorManager reads for its raycasts, pointer pictures and
 * tooltip delay, and translates between a tool and its index in one list.
 */
namespace WrackleGame;

/// <summary>What all pointers and cursor modes share.</summary>
public sealed class CursorSettings : Asset
{
    public sealed class CursorTexture
    {
        [Authored] CursorState _state;
        [Authored] Sprite _texture = null!;

        public CursorState State => _state;
        public Sprite Texture => _texture;
    }

    [Authored] float _tooltipDelay = 0.5f;
    /// <summary>
    /// Signs belong here because Picking turns a hit on a WorldIcon into the building it stands
    /// for.
    /// </summary>
    [Authored] WorldLayers _selectionMask = WorldLayers.Selection | WorldLayers.Signs;
    [Authored] WorldLayers _buildingPositionMask = WorldLayers.Water;
    [Authored] CursorProperties[] _cursorProperties = [];
    [Authored] Vector2 _cursorHotSpot;
    [Authored] CursorTexture[] _cursorTextures = [];

    /// <summary>Seconds until a thing under the pointer explains itself.</summary>
    public float TooltipDelay => _tooltipDelay;
    public WorldLayers SelectionMask => _selectionMask;
    public WorldLayers BuildingPositionMask => _buildingPositionMask;

    /// <summary>In pixels of the pictures.</summary>
    public Vector2 CursorHotSpot => _cursorHotSpot;

    /// <summary>
    /// The first entry for a state wins; without one the result is null, which CursorManager logs
    /// and still passes on to the pointers.
    /// </summary>
    public Sprite? ReturnCursorTexture(CursorState state) =>
        Array.Find(_cursorTextures, picture => picture.State == state)?.Texture;

    public bool TryReturnCursorProperties(int index,
        [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out CursorProperties? properties)
    {
        properties = _cursorProperties.GetValueOrNull(index);
        return properties is not null;
    }

    /// <summary>
    /// Inverse of TryReturnCursorProperties: the third tool gives 2, and 2 gives it back only while
    /// the list keeps its order.
    /// </summary>
    public int ReturnPropertiesIndex(CursorProperties properties)
    {
        var index = Array.IndexOf(_cursorProperties, properties);
        // IndexOf gives -1 for an unlisted tool, which must not pass for an index.
        if (index < 0)
            throw new NotSupportedException(
                $"Cursor properties are missing! The cursor property ({properties.Name} cannot be persisted!");
        return index;
    }
}
