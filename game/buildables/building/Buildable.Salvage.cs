/*
 * Takes a building from a salvage order to its removal, and back again if the order is withdrawn.
 * Salvage sets the phase SalvageShutdown, TryToSalvage waits there for the project and the
 * extensions, and DeconstructBuildable then starts the dismantling. HaulFromBuildable offers the
 * loose materials to haulers, and each inventory update checks whether they are gone, upon which
 * Remove ends the building. CancelDeconstruction returns to whichever phase the remaining
 * materials allow. The phase steers all of this, so it is set before the step that depends on it.
 */
namespace WrackleGame;

/// <summary>Taking the building down, carrying its materials home, and changing one's mind.</summary>
public sealed partial class Buildable
{
    /// <summary>
    /// Stays null until materials are first offered; afterwards the same provider is registered and
    /// unregistered as needed.
    /// </summary>
    ResourceProvider? _resourceProvider;
    /// <summary>
    /// Set at the start of Remove, so that callers further up the stack can tell that the building
    /// has gone.
    /// </summary>
    bool _isRemoved;

    /// <summary>Not raised for a building that gives way to its upgrade.</summary>
    public Signal<Buildable> OnBuildableRemovedEvent { get; } = new();

    /// <summary>On its way out: nothing hooks on to it, and it holds nothing to the town.</summary>
    public bool IsLeaving => BuildPhase.IsSalvaging() || CancelConstructionAfterHaul;

    /// <summary>The salvage button then takes the order back.</summary>
    public bool IsSalvageOrdered => BuildPhase.IsBeingSalvaged() || CancelConstructionAfterHaul;

    /// <summary>
    /// Counts reserved items too: what a hauler has claimed but not yet fetched still lies here.
    /// </summary>
    bool HasLooseMaterials => Inventory.HasItems(SubInventoryType.Resources, includeReserved: true);

    /// <summary>Whether the salvage button works, and what it says.</summary>
    public bool CanBeDeconstructed(out TermRef error)
    {
        // An answer from the settings for this phase is final; without one, the extensions decide.
        if (Shared.ReturnSalvageAnswer(BuildPhase, CancelConstructionAfterHaul) is not { } answer)
            return ExtensionsAllowDeconstruction(out error);
        error = answer.Text;
        return answer.IsAllowed;
    }

    public void Salvage()
    {
        switch (BuildPhase)
        {
            case BuildPhase.Deconstructing or BuildPhase.HaulFrom:
                return;
            // Drifters already on the haul complete it. When their project ends, MovePhaseOn calls
            // Salvage again; AssignedProject is null by then, so the default case takes over.
            case BuildPhase.HaulTo when AssignedProject is { Assignments.Count: > 0 }:
                CancelConstructionAfterHaul = true;
                UpdateBuildPhaseStatus();
                return;
            // A ponton passes the order to its extension, and this building's own phase stays
            // Finished here.
            case BuildPhase.Finished when TryReturnBuildableExtendable<WalkwayPonton>(out var ponton):
                ponton.SalvageWalkwayNeighbours();
                return;
            case BuildPhase.Finished:
                ChangeBuildPhase(BuildPhase.SalvageShutdown);
                Shutdown();
                PlaceBuildingLines();
                break;
            default:
                // The pattern binds before the &&, so this reads as (Build or HaulTo) with a
                // project. DismissBuilders marks the project as called off, which keeps its end
                // from moving the phase on.
                if (BuildPhase is BuildPhase.Build or BuildPhase.HaulTo && AssignedProject is not null) DismissBuilders();
                ReleaseUpgradeItems();
                CancelConstructionAfterHaul = false;
                // An upgrade haul may still be running here. TryToSalvage then returns, and the
                // end of that project calls it again through MovePhaseOn.
                ChangeBuildPhase(BuildPhase.SalvageShutdown);
                break;
        }
        TryToSalvage();
    }

    public void TryToSalvage()
    {
        // Can be called repeatedly: outside SalvageShutdown, or while a project is left, it does
        // nothing.
        if (BuildPhase != BuildPhase.SalvageShutdown || AssignedProject is not null) return;
        // One extension that is not ready keeps the building in SalvageShutdown until the next
        // call.
        if (!_buildableExtendables.TrueForAll(extension => extension.CanBeSalvaged())) return;
        // Must precede DeconstructBuildable, which may go straight on to HaulFrom; set afterwards,
        // it would overwrite that phase.
        ChangeBuildPhase(BuildPhase.Deconstructing);
        DeconstructBuildable();
        BuildableEvent.Dispatch(GameEventType.BuildableSalvaged, this);
    }

    public void HaulFromBuildable(bool restore = false)
    {
        ChangeBuildPhase(BuildPhase.HaulFrom);
        // Modules come off last, so that a salvage which is called off earlier leaves them fitted.
        Inventory.Loosen(SubInventoryType.Modules);
        RegisterResourceProvider();
        // If nothing is loose, this leads through EndSalvaging to Remove at once.
        if (!restore) OnInventoryUpdated();
        // Remove has already told the extensions to go, so they must not be addressed again below.
        if (_isRemoved) return;
        ReturnExtendable<Hookable>()?.Remove();
        ReturnExtendable<WalkwaySegment>()?.OnHaulFromBuildable();
    }

    public void CancelDeconstruction()
    {
        // The haul itself was never stopped, so clearing the flag is enough for it to lead to
        // building again.
        if (BuildPhase == BuildPhase.HaulTo)
        {
            CancelConstructionAfterHaul = false;
            UpdateBuildPhaseStatus();
        }
        if (!BuildPhase.IsSalvaging() || _isRemoved) return;
        // Comes before the new phase is chosen, so that the end of the old project cannot move
        // that phase on.
        DismissBuilders();
        UnregisterResourceProvider();
        Inventory.KeepLooseMaterials();
        Inventory.PutBackSurplus(_properties.RequiredResources, SubInventoryType.Modules);
        // Health decides the way back: near 1 means finished, whatever tiny rounding error the sum
        // carries. At 0.6 it is built on if all materials are still here, and otherwise waits in
        // HaulTo for what was carried off.
        SetHealth(Inventory.ReturnCompositionProgress());
        if (Health.Near(1)) FinishBuilding();
        else if (HasAllMaterials) BuildBuildable();
        else ChangeBuildPhase(BuildPhase.HaulTo);
    }

    /// <summary>The only way in which a building leaves the town; its successor is its upgrade.</summary>
    public void Remove(Buildable? instantiatedBuildable = null)
    {
        // Later steps raise events and change the inventory, which can lead back here; the flag
        // makes a second call harmless.
        if (_isRemoved) return;
        _isRemoved = true;
        ChangeBuildPhase(BuildPhase.HaulFrom);
        ReleaseUpgradeItems();
        DismissBuilders();
        // Listeners get one of the two events, so an upgrade does not count as a loss.
        if (instantiatedBuildable.Exists()) OnBuildableUpgradedEvent.Raise(this, instantiatedBuildable);
        else OnBuildableRemovedEvent.Raise(this);
        foreach (var agent in ReturnAgentsOnBuildable()) OutlineRenderer.OrNull()?.UpdateAgent(agent, false);
        foreach (var extension in _buildableExtendables)
        {
            extension.Remove();
            // Undoes the subscription made in Initialize.
            if (extension is BuildableExtendableBase reporter)
                reporter.MalfunctionsUpdated.Remove(StatusHolder.FlagMalfunctionsUpdated);
        }
        // Whoever watches an upgrade goes on watching it.
        var nextSelection = Selector.ReturnIsSelected(SceneObject) ? instantiatedBuildable.OrNull()?.SceneObject : null;
        // The selection had to be read before this line, which clears it.
        Selector.Deselect(SceneObject);
        if (nextSelection.Exists()) Selector.Select(nextSelection, ObjectType, playSelectionSound: false);
        AudioManager.PlayOneShot(_properties.TonalEventReference_DestroyBuilding, Transform);
        BlockingPolygons.Remove(BlockingPolygon);
        FreeformBlockerPolygons.Remove(OutlinePolygon);
        Inventory.CompositionUpdatedEvent.Remove(SetHealth);
        Inventory.InventoryUpdatedEvent.Remove(OnInventoryUpdated);
        UnregisterResourceProvider();
        Community?.RemoveItemReserver(this);
        // Must come before Destroy, because OnDestroyed takes a building that still has its
        // Community for an accident.
        Community?.RemoveBuildable(this);
        RemoveBuildingSet();
        SceneObject.Destroy();
    }

    /// <summary>
    /// Asks the extensions alone, without the answer by phase that the salvage button gets.
    /// </summary>
    bool IConstructible.CanBeDeconstructed(out TermRef error) => ExtensionsAllowDeconstruction(out error);

    void IConstructible.RemoveConstructible() => Remove();

    bool ExtensionsAllowDeconstruction(out TermRef error)
    {
        var isAllowed = _buildableExtendables.TrueForAll(extension => extension.CanBeDeconstructed());
        // The text is filled in either way: the usual tooltip if allowed, the definition's refusal
        // if not.
        error = isAllowed ? Shared.DeconstructionTooltip : _properties.CantDeconstructTooltip;
        return isAllowed;
    }

    void DeconstructBuildable()
    {
        foreach (var extension in _buildableExtendables) extension.OnDeconstruct();
        // Walkway segments need no dismantling: their materials come loose at once, which leaves
        // the composition empty and leads to HaulFromBuildable below.
        if (IsWalkwaySegment) Inventory.MoveAllItems(SubInventoryType.Composition, SubInventoryType.Resources);
        if (Inventory.HasItems(SubInventoryType.Composition, includeReserved: true))
            AssignProject(ProjectSettings.Instance.DeconstructBuildableProperties!);
        else HaulFromBuildable();
    }

    /// <summary>
    /// Runs on every inventory change and once from OnStarted; outside the two haul-away phases it
    /// does nothing.
    /// </summary>
    void OnInventoryUpdated()
    {
        if (BuildPhase == BuildPhase.UpgradeHaulFrom) UpdateUpgradeHaulFrom();
        else if (BuildPhase == BuildPhase.HaulFrom) EndSalvaging();
    }

    void EndSalvaging()
    {
        if (!HasLooseMaterials) Remove();
    }

    /// <summary>Offers the loose materials to the town's haulers.</summary>
    void RegisterResourceProvider()
    {
        _resourceProvider ??= ResourceProvider.Get(this, SubInventoryType.Resources, AssignmentType.Constructing);
        _resourceProvider.Register();
    }

    void UnregisterResourceProvider() => _resourceProvider?.Unregister();
}
