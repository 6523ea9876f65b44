/*
 * Runs the tool for placing a decoration: each update handles turning and variation, searches the
 * town's grids for the nearest room, and moves and colours the preview. A click places the
 * decoration only when that same update found a grid and the goods suffice. The chosen grid and
 * its slot indices are kept in fields, which UpdatePreview fills and Place reads, so Place must
 * follow a successful UpdatePreview. Initialize has to come before Activate, which creates the
 * first preview, and DeactivateImmediately takes down the preview, the highlights and the tooltip.
 */
namespace WrackleGame;

/// <summary>The tool that sets one kind of decoration on the nearest free cells. It stays in hand for the next one.</summary>
public class DecorationCursorProperties : CursorProperties
{
    [Authored] VisualPrefabPreviewSettings _previewSettings = null!;
    /// <summary>How far from the pointer a place may be.</summary>
    [Authored] float _snapRange = 5;
    [Authored] Color _selectedSlotColor = new(1, 0, 0, 1);
    [Authored] WorldAction _rotateCtlmapAction = new(CtlmapConsts.Action.Decoration_Rotate, new("Input_Decoration_Rotate"));
    [Authored] WorldAction _variationCtlmapAction = new(CtlmapConsts.Action.Decoration_Variation,
        new("Input_Decoration_Variation"));

    /// <summary>
    /// The first list is scratch space for the grid being tried; the second keeps the slots of the
    /// best grid so far. With a single list, a farther grid tried later would overwrite the
    /// winner's slots.
    /// </summary>
    readonly List<int> _slotIndices = [], _decorationSlotIndices = [];
    DecorationProperties _decorationProperties = null!;
    DecorationSlots? _decorationSlots;
    /// <summary>
    /// Keeps the rotation of the last grid found, so the preview doesn't swing back while the
    /// pointer is between grids.
    /// </summary>
    Quaternion _decorationSlotsRotation = Quaternion.Identity;
    int _visual;

    /// <summary>None while the tool isn't in hand.</summary>
    public VisualPrefab? Preview { get; private set; }

    public DecorationProperties.Turns Turn { get; private set; }

    protected DecorationProperties Decoration => _decorationProperties;

    /// <summary>It costs nothing, since it was only lifted.</summary>
    protected virtual bool IsPaidFor => false;

    bool HasVariations => _decorationProperties.VisualPrefabs.Length > 1;

    bool CanAfford => IsPaidFor || _decorationProperties.IsAffordable;

    public void Initialize(DecorationProperties decorationProperties) =>
        (_decorationProperties, _visual, Turn) = (decorationProperties, 0, DecorationProperties.Turns.Full);

    public override void Activate()
    {
        ShowVariation();
        if (!IsPaidFor) BuildablePreviewTooltip.Instance?.EnableTooltip(_decorationProperties, amount: 1);
        _variationCtlmapAction.IsIdle = !HasVariations;
        UIManager.AddCtlmapActionInfoToContext(this, _rotateCtlmapAction, _variationCtlmapAction, Interact, Cancel);
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        // UpdatePreview stands first so that the preview follows the pointer without a click too.
        // The resources are touched only after a click on a valid place.
        if (UpdatePreview(cursor) && GetInteract()
            && BuildingDevTools.TryAutoSpawnResources(_decorationProperties.RequiredResources))
        {
            Place(instantFreeBuild: false);
            CursorManager.TellDone();
        }
    }

    /// <summary>True when a click would place it.</summary>
    protected virtual bool UpdatePreview(CursorManager cursor)
    {
        if (HasVariations && _variationCtlmapAction.GetButtonUp()) NextVariation();
        if (_rotateCtlmapAction.GetButtonUp()) UpdateRotation();
        // The slots lit last time are reset before the search, since it may choose another grid or
        // none, and the old one would then stay coloured.
        _decorationSlots.OrNull()?.ResetSlotsOutlineColor();

        // Comes after the rotation input, because the search fits the footprint in its current
        // Turn.
        _decorationSlots = FindClosestAvailableSlots(cursor.Ray, out var position);
        if (_decorationSlots.Exists())
        {
            _decorationSlotsRotation = _decorationSlots.ReturnRotation(DecorationProperties.Turns.Full);
            _decorationSlots.SetSlotsOutlineColor(_decorationSlotIndices, _selectedSlotColor);
        }
        // The grid's own rotation comes first and the player's turn is applied within it, so the
        // same Turn looks alike relative to each grid.
        Preview!.Transform.SetLocalPose(position, _decorationSlotsRotation * DecorationProperties.TurnToRotation(Turn));

        // Missing goods outrank a missing place, so a free spot still lights up while the tooltip
        // names the goods. None implies that a grid was found, which Place relies on.
        var fault = !CanAfford ? PlacementFault.LacksGoods
            : _decorationSlots.Exists() ? PlacementFault.None : WhyNoPlace();
        var canBePlaced = fault == PlacementFault.None;
        _previewSettings.SetValid(Preview, canBePlaced && !WrackleInputManager.IsPointerOffWorld);
        BuildablePreviewTooltip.Instance?.Explain(position, fault, name: _decorationProperties.GetFootprint());
        return canBePlaced;
    }

    /// <summary>
    /// The type is asked before the size: a crop of 2 by 1 gives NoBed, another decoration of that
    /// size NoPlots, and one of 1 by 1 NoPlot.
    /// </summary>
    PlacementFault WhyNoPlace() => _decorationProperties.DecorationType switch
    {
        DecorationType.Crop => PlacementFault.NoBed,
        DecorationType.Energy => PlacementFault.NoPontoon,
        // Single places may be free and lit, and yet no two that lie together.
        _ when _decorationProperties is { Width: > 1 } or { Depth: > 1 } => PlacementFault.NoPlots,
        _ => PlacementFault.NoPlot,
    };

    /// <summary>
    /// Hands over a copy of the indices, because the list is cleared and refilled by later
    /// searches.
    /// </summary>
    [OnlyAlive]
    protected Decoration? Place(bool instantFreeBuild) =>
        _decorationSlots!.AddDecoration(_decorationProperties, Turn, _visual, _decorationSlotIndices.ToArray(), instantFreeBuild);

    public override void DeactivateImmediately()
    {
        _decorationSlots.OrNull()?.ResetSlotsOutlineColor();
        // The search switches placement mode on for each grid that takes the decoration, not just
        // the chosen one, so it is ended on all of them.
        foreach (var slots in Community.PlayerCommunity?.DecorationSlots ?? []) slots.DisablePlacementMode();
        Preview.OrNull()?.SceneObject.Destroy();
        (Preview, _decorationSlots) = (null, null);
        BuildablePreviewTooltip.Instance?.DisableTooltip();
        UIManager.DisableCtlmapActionInfoContext(this);
    }

    void UpdateRotation()
    {
        // Counts 0, 1, 2, 3 and then 0 again, which relies on the turns having these numbers.
        Turn = (DecorationProperties.Turns)(((int)Turn + 1) % 4);
        AudioManager.PlayOneShot(_decorationProperties.TonalEventReference_Rotate, Preview!.Transform);
    }

    void NextVariation()
    {
        _visual = (_visual + 1) % _decorationProperties.VisualPrefabs.Length;
        // Plays before ShowVariation, which destroys the preview whose transform the sound is
        // given.
        AudioManager.PlayOneShot(_decorationProperties.TonalEventReference_Variation, Preview!.Transform);
        ShowVariation();
    }

    void ShowVariation()
    {
        Preview.OrNull()?.SceneObject.Destroy();
        Preview = _previewSettings.InstantiatePreview(_decorationProperties.VisualPrefabs[_visual]);
        Preview.SceneObject.Name = $"[PREVIEW] {Preview.Name}";
        // Only a starting place; UpdatePreview sets the full pose, in the same call when the
        // variation was changed there.
        Preview.Transform.Position = CursorManager.BuildingPosition;
    }

    /// <summary>Every grid that takes the decoration lights up its free cells meanwhile.</summary>
    /// <param name="decorationPosition">The pointer's place on the water when there is no room in range.</param>
    [OnlyAlive]
    DecorationSlots? FindClosestAvailableSlots(Ray pointer, out Vector3 decorationPosition)
    {
        DecorationSlots? closest = null;
        decorationPosition = CursorManager.BuildingPosition;
        // Squared to match DistanceToSquared: a range of 5 gives 25. As the test below is strict,
        // a place exactly 5 away is refused, and of two equally near the earlier grid stays.
        var nearest = _snapRange * _snapRange;
        foreach (var slots in Community.PlayerCommunity?.DecorationSlots ?? [])
        {
            if (!slots.TryEnablePlacementMode(_decorationProperties)) continue;
            if (!slots.TryReturnPointedPosition(pointer, out var position)) continue;
            if (!slots.TryPopulateClosestSlotIndices(_slotIndices, position, out var place, _decorationProperties, Turn))
                continue;
            // Measured from where the pointer meets this grid, not from its place on the water.
            var distance = place.DistanceToSquared(position);
            if (distance >= nearest) continue;
            (closest, nearest, decorationPosition) = (slots, distance, place);
            _decorationSlotIndices.Clear();
            _decorationSlotIndices.AddRange(_slotIndices);
        }
        return closest;
    }
}
