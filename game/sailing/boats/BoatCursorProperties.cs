namespace WrackleGame;

/// <summary>The see-through boat that follows the pointer.</summary>
public sealed class BoatPreview(Buildable buildable, VisualPrefabPreviewSettings previewSettings, int visualIndex)
    : BuildablePreview(buildable, previewSettings, visualIndex)
{
    /// <summary>Where it has snapped to in this frame.</summary>
    public MooringPoint? ClosestMooringPoint { get; set; }
}

/// <summary>A tool with which the player chooses a free berth for a boat.</summary>
public abstract class BerthCursorProperties : BuildableCursorProperties
{
    [Authored] float _snappingDistance = 10;

    protected Boat _boat = null!;

    /// <summary>None while the tool isn't in hand.</summary>
    public BoatPreview? Preview { get; private set; }

    public override void Activate()
    {
        base.Activate();
        if (_buildable.OrNull()?.Get<Boat>() is not { } boat)
        {
            Log.Error($"Passed a buildable to {Name} that does not have a boat component.", this);
            return;
        }
        (_boat, Preview) = (boat, new(_buildable.Properties.Prefab, _previewSettings, _visualIndex));
        UIManager.RemoveActionInfoFromContext(this, KeepBuilding);
        UpdateTransform(Preview, CursorManager.BuildingPosition);
        GameManager.UIManager?.ShowFreeMooringPointIcon(true);
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        if (Preview is not { } preview) return;
        UpdateTransform(preview, CursorManager.BuildingPosition);
        var fault = preview.ClosestMooringPoint.OrNull() is not { } berth ? PlacementFault.NoBerth
            : berth.IsBlocked ? PlacementFault.ClosedInBerth
            : FindFault();
        preview.SetValid(fault == PlacementFault.None);
        Tooltip?.Explain(preview.Transform.Position, fault);
        if (GetInteract(preview.IsValid) && TryChoose(preview.ClosestMooringPoint!)) cursor.Deactivate(cancelled: false);
    }

    public override void DeactivateImmediately()
    {
        base.DeactivateImmediately();
        GameManager.UIManager?.ShowFreeMooringPointIcon(false);
        Preview?.Destroy();
        Preview = null;
    }

    /// <summary>Asked while the preview lies at a free berth.</summary>
    protected abstract PlacementFault FindFault();

    protected abstract bool TryChoose(MooringPoint berth);

    void UpdateTransform(BoatPreview preview, Vector3 position)
    {
        var closest = Community.PlayerCommunity!.ReturnClosestAvailableMooringPoint(position).OrNull();
        var snaps = closest.Exists() && Vector3.Distance(closest.MooringTransform.Position, position) <= _snappingDistance;
        preview.ClosestMooringPoint = snaps ? closest : null;
        preview.Transform.Rotation = snaps ? closest!.MooringTransform.Rotation : Quaternion.Identity;
        preview.Transform.Position =
            WorldManager.WaterAdjustedPosition(snaps ? closest!.ReturnBoatPosition(_boat.MooringOffset, position) : position);
    }
}

/// <summary>Orders a new boat.</summary>
public sealed class BoatCursorProperties : BerthCursorProperties
{
    CountedItemProperty[] Cost => _buildable.Properties.RequiredResources;

    public override void Activate()
    {
        base.Activate();
        Tooltip?.EnableTooltip(_buildable.Properties, amount: 1);
    }

    protected override PlacementFault FindFault() =>
        !Community.PlayerCommunity!.IsThereAMooringPointFree() ? PlacementFault.NoBerth
        : ResourceManager.AreCommunityResourcesAvailable(Cost) ? PlacementFault.None : PlacementFault.LacksGoods;

    protected override bool TryChoose(MooringPoint berth)
    {
        if (!BuildingDevTools.TryAutoSpawnResources(Cost)) return false;
        berth.PlaceBoat(_buildable, _visualIndex);
        return true;
    }
}

/// <summary>Gives a boat another berth; a drifter then takes it there.</summary>
public sealed class BoatMovementCursorProperties : BerthCursorProperties
{
    // Somebody may have taken it out while the player was choosing.
    protected override PlacementFault FindFault() =>
        _boat.Exists() && _boat.CanBeMoved() ? PlacementFault.None : PlacementFault.BoatIsOut;

    protected override bool TryChoose(MooringPoint berth)
    {
        _boat.MoveTo(berth);
        return true;
    }
}
