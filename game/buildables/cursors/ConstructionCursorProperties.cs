namespace WrackleGame;

/// <summary>
/// A tool whose preview docks to the nearest edge of the town, and steps aside for the buildings already there.
/// </summary>
public abstract partial class ConstructionCursorProperties : BuildableCursorProperties
{
    /// <summary>How far from the pointer an edge catches the preview.</summary>
    [Authored] protected float _hookSnapDistance = 2.5f;

    /// <summary>From the building's middle to the side that docks.</summary>
    protected float _hookDistance;

    protected static bool SnapsToGrid => Settings.Instance!.GameplayPlayerData.SnapBuilding;

    public override void Initialize(Buildable buildable, int visualIndex)
    {
        base.Initialize(buildable, visualIndex);
        _roomSearchedAmong = default;
        var outline = buildable.Properties.Outline;
        _hookDistance = ((outline[0] + outline[^1]) / 2).Length();
    }

    public override void DeactivateImmediately()
    {
        base.DeactivateImmediately();
        BuildingGrid.Disable();
    }

    protected ConstructionPreview CreateConstructionVisual(Buildable buildable, int visualIndex,
        bool createMarkerProxy = false) =>
        new(buildable, _previewSettings, visualIndex, createMarkerProxy);

    protected static void RemoveConstructionPreview(ref ConstructionPreview? preview)
    {
        preview?.Destroy();
        preview = null;
    }

    /// <summary>
    /// Moves the preview to the pointer, lays the grid under it and colours it; true when it can be built there.
    /// </summary>
    protected bool UpdatePreviewPlacingConstruction(ConstructionPreview preview, out Vector2 hookedPosition) =>
        UpdatePreviewPlacingConstruction(
            preview, out hookedPosition, preview.Properties.Width, preview.Properties.Depth,
            preview.Properties.FindRefusal(preview.Properties.RequiredResources));

    /// <inheritdoc cref="UpdatePreviewPlacingConstruction(ConstructionPreview, out Vector2)"/>
    /// <param name="refusal">What speaks against it wherever it stands.</param>
    protected bool UpdatePreviewPlacingConstruction(ConstructionPreview preview, out Vector2 hookedPosition,
        int gridWidth, int gridHeight, PlacementFault refusal)
    {
        UpdateTransform(preview, CursorManager.BuildingPosition, out hookedPosition, SnapsToGrid);
        preview.UpdateCanBePlaced(needsHook: true, checkFreeformBlockers: !SnapsToGrid);
        if (preview.IsHooked)
        {
            BuildingGrid.Enable(gridWidth, gridHeight);
            BuildingGrid.SetPlacement(hookedPosition.Vector3TopDown(0), preview.Hook!);
        }
        else BuildingGrid.Disable();

        var fault = refusal == PlacementFault.None ? ReturnReason(preview) : refusal;
        preview.SetValid(fault == PlacementFault.None);
        Tooltip?.Explain(preview.Transform.Position, fault, preview.Obstruction);
        return preview.IsValid;
    }

    /// <summary>
    /// On a click, the preview becomes a building site. The tool stays in hand while the keep-building key is held.
    /// </summary>
    protected void TryPlacingConstruction(CursorManager cursorManager, ConstructionPreview preview)
    {
        if (!GetInteract(preview.IsValid) || !BuildingDevTools.TryAutoSpawnResources(preview.Properties.RequiredResources))
            return;
        var building = InstantiateAndInitializeBuildable(
            _buildable, preview.Transform.Position, preview.Transform.Rotation, _visualIndex);
        if (preview.Hookable.Exists()) building.ReturnExtendable<Construction>()?.LinkNeighbour(preview.Hookable.Construction);
        building.StartBuilding();
        CursorManager.TellDone();
        if (!CtlmapActions.IsContinuousBuilding()) cursorManager.Deactivate(cancelled: false);
    }

    protected static Buildable InstantiateAndInitializeBuildable(
        Buildable template, Vector3 position, Quaternion rotation, int visualIndex, Vector2[]? outlinePositions = null)
    {
        var building = template.Instantiate(position.Leveled(), rotation);
        building.Initialize(Community.PlayerCommunity!, visualIndex, outlinePositions);
        return building;
    }
}
