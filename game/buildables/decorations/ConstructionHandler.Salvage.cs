/*
 * Runs salvage as a chain of phases: TryToSalvage leads to StartSalvaging, which has the built-in
 * parts taken off (Deconstructing), then HaulFromConstructible offers the loose materials for
 * fetching (HaulFrom), and EndSalvaging removes the owner once none are left. Empty stages are
 * skipped. Release detaches project, event and provider, so it precedes both a return to building
 * and the removal.
 */
namespace WrackleGame;

/// <summary>Taking a decoration down, and changing one's mind.</summary>
public sealed partial class ConstructionHandler
{
    ResourceProvider? _resourceProvider;

    bool HasLooseMaterials => Inventory.HasItems(SubInventoryType.Resources, includeReserved: true);
    bool HasBuiltInMaterials => Inventory.HasItems(SubInventoryType.Composition, includeReserved: true);

    /// <summary>Whether the salvage button works, and what it says.</summary>
    public bool CanBeDeconstructed(out TermRef error)
    {
        if (BuildableSettings.Current.ReturnSalvageAnswer(BuildPhase, CancelConstructionAfterHaul) is not { } answer)
            return _owner.CanBeDeconstructed(out error);
        error = answer.Text;
        return answer.IsAllowed;
    }

    /// <summary>
    /// Also called each frame by KeepSupplied while a salvage order waits for a delivery, so
    /// repeated calls must do no harm.
    /// </summary>
    public void TryToSalvage()
    {
        var isUnderWay = BuildPhase is BuildPhase.Deconstructing or BuildPhase.HaulFrom;
        if (_owner.Exists() && !isUnderWay && _owner.CanBeSalvaged()) StartSalvaging();
    }

    public void CancelSalvaging()
    {
        if (BuildPhase == BuildPhase.HaulTo)
        {
            CancelConstructionAfterHaul = false;
            UpdateStatus();
        }
        if (!BuildPhase.IsSalvaging()) return;
        // Release unhooks EndSalvaging first; otherwise an inventory update that finds Resources
        // empty would remove the owner that is being kept.
        Release();
        Inventory.PutBackSurplus(Properties.RequiredResources, SubInventoryType.Export);
        if (Inventory.ReturnCompositionProgress().Near(1)) FinishBuilding();
        else AwaitMaterials();
    }

    /// <summary>Ends whatever drifters are doing here, without moving the phase on.</summary>
    public void Release()
    {
        // Before Initialize there is no owner, and so no inventory to reach.
        if (!IsInitialized) return;
        DismissBuilders();
        Inventory.InventoryUpdatedEvent.Remove(EndSalvaging);
        _resourceProvider?.Unregister();
        _resourceProvider = null;
        Inventory.KeepLooseMaterials();
    }

    /// <summary>Frees what was set aside for it, too.</summary>
    void DismissBuilders()
    {
        var project = AssignedProject;
        // Forgetting comes before Stop, so that OnProjectFinished doesn't move the phase on.
        ForgetProject();
        foreach (var item in Inventory.ReturnIncomingItems(SubInventoryType.Composition)?.ToArray() ?? [])
        {
            item.Project?.RemoveItem(item);
            Inventory.UnreserveIncomingItem(item);
            item.CancelReservation();
        }
        // A global project is shared with other targets and has to run on.
        if (project is not { Properties.IsGlobal: false }) return;
        var builders = project.ReturnAssignedAgents([]);
        project.Stop(ProjectFlags.Cancelled);
        _owner.DetachBuildingAgents();
        BuildSlots.ReturnToTown(builders);
    }

    void StartSalvaging()
    {
        // With a load on its way the order is only noted; KeepSupplied asks again until nobody is
        // bringing anything.
        if (BuildPhase == BuildPhase.HaulTo && IsBeingSupplied)
        {
            CancelConstructionAfterHaul = true;
            UpdateStatus();
            return;
        }
        CancelConstructionAfterHaul = false;
        DismissBuilders();
        if (Properties.ShouldDeconstructInstantly)
            Inventory.MoveAllItems(SubInventoryType.Composition, SubInventoryType.Resources);
        // A site that never got any material has nothing in either sub-inventory, so it passes
        // from here to EndSalvaging and vanishes at once.
        if (!HasBuiltInMaterials)
        {
            HaulFromConstructible();
            return;
        }
        AssignProject(ProjectSettings.Instance.DeconstructBuildableProperties!);
        ChangeBuildPhase(BuildPhase.Deconstructing);
    }

    void HaulFromConstructible(bool restore = false)
    {
        // A crop's harvest that nobody has fetched.
        Inventory.Loosen(SubInventoryType.Export);
        // On restore an empty one stays for now, and Start removes it.
        if (!HasLooseMaterials && !restore)
        {
            EndSalvaging();
            return;
        }
        ChangeBuildPhase(BuildPhase.HaulFrom);
        Inventory.InventoryUpdatedEvent.AddOnce(EndSalvaging);
        _resourceProvider = ResourceProvider.Get(_owner, SubInventoryType.Resources, AssignmentType.Constructing);
        _resourceProvider.Register();
    }

    void EndSalvaging()
    {
        // Reserved items count as well, so it stands until the last one is really fetched.
        if (!HasLooseMaterials) _owner.OrNull()?.RemoveConstructible();
    }
}
