/*
 * Keeps what stands on one cell in two separate layers, Decoration and Border, so that a border
 * can share the cell with something else. The grid asks IsAvailable before it places anything,
 * then calls Populate, and later Clear with the same properties, whose type selects the layer.
 * Both go through SetLayer, which also brings the path penalty for drifters up to date. The
 * outline methods only change how the cell looks during placement.
 */
namespace WrackleGame;

/// <summary>One cell of a decoration grid. It holds one decoration, and a border besides.</summary>
public sealed class DecorationSlot : Component
{
    [Authored] Renderer? _outlineRenderer;
    [Authored] HierarchicalNodeMarker? _hierarchicalNodeMarker;
    /// <summary>How much drifters avoid walking through it when it is taken.</summary>
    [Authored] int _populatedPenalty = 1000000;
    [Authored] bool _blocked;

    /// <summary>
    /// Remembered at creation, before placement tints the outline, so that ResetOutlineColor can
    /// bring it back.
    /// </summary>
    Color _defaultOutlineColor;

    public DecorationProperties? Decoration { get; private set; }
    public DecorationProperties? Border { get; private set; }

    protected override void OnCreated() => _defaultOutlineColor = _outlineRenderer.OrNull()?.Tint ?? Color.White;

    /// <summary>
    /// A blocked cell refuses both layers. Otherwise only the layer of that kind counts: a cell
    /// with a plant still takes a border, but no second plant.
    /// </summary>
    public bool IsAvailable(DecorationProperties properties) => !_blocked && (IsBorder(properties) ? Border : Decoration) is null;

    public void Populate(DecorationProperties properties)
    {
        SetLayer(properties, properties);
        SetOutlineActive(false);
    }

    /// <summary>
    /// Empties the layer that the kind belongs to, without comparing what lies there, so pass the
    /// properties that were used to populate it.
    /// </summary>
    public void Clear(DecorationProperties properties) => SetLayer(properties, null);

    public void UpdatePenalty()
    {
        if (!_hierarchicalNodeMarker.Exists()) return;
        // The stronger of the two layers counts. With a border that overrides its penalty to 5 and
        // a plant without an override, the result is the populated penalty, 1000000 by default;
        // once the plant is cleared it drops to 5.
        if (Decoration is null && Border is null) _hierarchicalNodeMarker.ClearPenalty();
        else _hierarchicalNodeMarker.SetPenalty(
            Math.Max(ReturnDecorationPropertiesPenalty(Decoration), ReturnDecorationPropertiesPenalty(Border)));
    }

    /// <summary>
    /// The override wins even when it is 0 or lower than the cell's own penalty, which lets
    /// drifters walk freely over some kinds.
    /// </summary>
    public int ReturnDecorationPropertiesPenalty(DecorationProperties? properties) => properties switch
    {
        null => 0,
        { OverrideHierarchicalNodePanelty: true } => properties.HierarchicalNodePanelty,
        _ => _populatedPenalty,
    };

    public void SetOutlineActive(bool isActive)
    {
        if (_outlineRenderer.Exists()) _outlineRenderer.Enabled = isActive;
    }

    public void EnablePlacementOutline(DecorationProperties properties) => SetOutlineActive(IsAvailable(properties));

    public void SetOutlineColor(Color color)
    {
        if (_outlineRenderer.Exists()) _outlineRenderer.Tint = color;
    }

    public void ResetOutlineColor() => SetOutlineColor(_defaultOutlineColor);

    /// <summary>
    /// Compares for equality, so a type that combines Border with another bit goes to the
    /// decoration layer.
    /// </summary>
    static bool IsBorder(DecorationProperties properties) => properties.DecorationType == DecorationType.Border;

    void SetLayer(DecorationProperties kind, DecorationProperties? content)
    {
        if (IsBorder(kind)) Border = content;
        else Decoration = content;
        UpdatePenalty();
    }
}
