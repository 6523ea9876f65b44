namespace WrackleGame;

/// <summary>
/// Carries a building. The real one waits out of sight with all it holds, and only a preview follows the pointer.
/// </summary>
public sealed class SingleConstructionPreviewStrategy : ConstructionCursorProperties, IMoveBuildablePreviewStrategy
{
    /// <summary>Inside the radius beyond which things are destroyed.</summary>
    const float ParkingMargin = 50;

    ConstructionPreview? _preview;
    Buildable _carried = null!;

    public IPlaceable Placeable => _carried.Properties;
    public bool CanPlace => _preview is { CanPlace: true };

    public static bool IsParked(Buildable? building) => building.Exists() && !building.SceneObject.ActiveSelf;

    /// <summary>Its target is a parked building, a decoration on one, or the boat of a parked jetty.</summary>
    public static bool IsTargetParked(Project project) => project.Target.OrNull() is { ActiveInHierarchy: false } target
        && (IsParked(target.GetInParents<Buildable>(includeInactive: true)) || target.Get<Boat>()?.IsStored == true);

    /// <summary>Takes a building out of the town: its cables are cut, and whoever is in it or on it leaves.</summary>
    public static void Park(Buildable building)
    {
        building.ReturnExtendable<EnergyGridConnector>()?.DisconnectAll();
        building.ReturnExtendable<DecorationSlots>()?.DisconnectEnergyPoles();
        building.ReturnExtendable<Perchable>()?.SendBirdsUp();
        CallOut(building);
        building.Deactivate();
        if (building.ReturnExtendable<Storage>() is { } store) building.Community.RemoveStorage(store);
        if (building.ReturnExtendable<DecorationSlots>() is { } beds) building.Community.RemoveDecorationSlots(beds);
        if (building.ReturnExtendable<Construction>() is { } construction
            && building.Community.Constructions.Contains(construction))
            construction.Remove();
        building.SceneObject.SetActive(false);
        var farAway = GameManager.Settings!.GameplaySettings.DestructionRadius - ParkingMargin;
        building.MoveTo(-Vector3.UnitZ * farAway, building.Transform.Rotation);
        building.Community.UpdateHouses();
    }

    /// <summary>A parked building goes into the store, where time may run on and nobody can walk to it.</summary>
    public static void Store(Buildable building, bool toggleCategory)
    {
        foreach (var drifter in building.Community.Agents.ToArray())
            if (drifter.Assignment is { } work && LeadsTo(building, work)) work.Stop(ProjectFlags.Cancelled);
        building.Community.AddStoredBuildable(building.Properties, building, toggleCategory);
    }

    public IMoveBuildablePreviewStrategy Activate(Buildable building)
    {
        _carried = building;
        Initialize(building.Properties.Prefab, building.VisualIndex);
        var isFromStore = IsParked(building);
        if (!isFromStore) building.StaysOff = !building.IsActive;
        Park(building);
        _preview = CreateConstructionVisual(_buildable, _visualIndex, createMarkerProxy: true);
        return this;
    }

    // It is never a tool of its own; the architect's drives it.
    public override void UpdateCursor(CursorManager cursor) { }

    public void UpdateConstructionPreview() =>
        UpdatePreviewPlacingConstruction(_preview!, out _, _carried.Properties.Width, _carried.Properties.Depth,
            refusal: PlacementFault.None);

    public bool MoveBuildable()
    {
        var place = _preview!.Transform;
        _carried.MoveTo(place.Position.Leveled(), Math3d.FlattenQuaternion(place.Rotation));
        _carried.BuoyantTransform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        _carried.SceneObject.SetActive(true);
        var construction = _carried.ReturnExtendable<Construction>()!;
        construction.Initialize(_carried, restored: false);
        _carried.ReturnExtendable<DecorationSlots>()?.RefreshDecorationGraphNodes();
        _carried.Activate();
        if (_carried.ReturnExtendable<Storage>() is { BuildPhase: BuildPhase.Finished } store)
            _carried.Community.AddStorage(store);
        construction.LinkNeighbour(_preview.Hookable!.Construction);
        if (_carried.StaysOff) _carried.Deactivate();
        _carried.Community.UpdateHouses();
        return true;
    }

    public void StoreBuildable(bool toggleCategory) => Store(_carried, toggleCategory);

    public void Remove() => RemoveConstructionPreview(ref _preview);

    // Who lies or sits in it would go on with that on the deck outside. Who brings something only has another way to go.
    static void CallOut(Buildable building)
    {
        foreach (var drifter in building.GetAllInChildren<Agent>())
            if (drifter.Assignment is { ItemsToHaul.Count: 0 } work && work.Project.TargetBuildable == building)
                work.Stop(ProjectFlags.Cancelled);
    }

    static bool LeadsTo(Buildable parked, ProjectAssignment work) =>
        IsTargetParked(work.Project)
            || work.ItemsToHaul.Any(haul => haul.TargetInventory.Transform.IsChildOf(parked.Transform));
}
