/*
 * Replaces a finished building with its upgrade. Upgrade shuts the building down and reserves what
 * the town must supply; TryToStartUpgrade then has it hauled here once the extensions are ready.
 * When the haul ends, StartUpgrade creates the successor, hands over the materials and removes
 * this building. CancelUpgrade leads back to Finished, by way of UpgradeHaulFrom if delivered
 * materials must be carried off first. An item counts towards the cost either as delivered or as
 * reserved, not as both.
 */
namespace WrackleGame;

/// <summary>Turning the building into a better one, which takes over its materials and whatever its extensions hand on.</summary>
public sealed partial class Buildable : IItemReserver
{
    /// <summary>What the town has set aside for the ordered upgrade.</summary>
    public List<Item> ReservedUpgradeItems { get; } = [];

    /// <summary>The old building and the new one.</summary>
    public Signal<Buildable, Buildable> OnBuildableUpgradedEvent { get; } = new();

    /// <summary>
    /// Leaves the price out; CanUpgrade adds it.
    /// </summary>
    bool IsUpgradeOffered => BuildPhase == BuildPhase.Finished && _properties.Upgrade is { } upgrade && upgrade.IsUnlocked();

    bool IItemReserver.HasItemReserved(Item item) => ReservedUpgradeItems.Contains(item);

    public bool CanUpgrade() => IsUpgradeOffered && ResourceManager.AreCommunityResourcesAvailable(_properties.UpgradeResources);

    /// <summary>What speaks against its upgrade besides the price; empty if nothing does.</summary>
    public string ExplainNoUpgrade() =>
        BuildPhase == BuildPhase.UpgradeHaulFrom ? Shared.HaulFromTooltip.Text
        : _properties.Upgrade is { } upgrade ? GameSettings.Instance!.TechTree.DescribeLock(upgrade)
        : "";

    public void Upgrade()
    {
        // The developer tool runs before CanUpgrade, so that whatever it spawns counts towards the
        // price.
        if (!IsUpgradeOffered || !BuildingDevTools.TryAutoSpawnResources(_properties.UpgradeResources)) return;
        if (!CanUpgrade()) return;
        // TryToStartUpgrade works in this phase alone, so it is set before the shutdown begins.
        ChangeBuildPhase(BuildPhase.UpgradeShutdown);
        Shutdown();
        if (!BuildingDevTools.InstantBuild) ReserveUpgradeItems();
        TryToStartUpgrade();
    }

    public void TryToStartUpgrade()
    {
        if (BuildPhase != BuildPhase.UpgradeShutdown) return;
        // One extension that is not ready leaves the building in UpgradeShutdown until this is
        // called again.
        if (!_buildableExtendables.TrueForAll(extension => extension.CanBeUpgraded())) return;
        ChangeBuildPhase(BuildPhase.UpgradeHaulTo);
        // With nothing reserved there is nothing to haul. StartUpgrade checks the inventory itself
        // and returns if materials are lacking.
        if (BuildingDevTools.InstantBuild || ReservedUpgradeItems.Count == 0) StartUpgrade();
        else if (HasReservedUpgradeResources())
            AssignProject(ProjectSettings.Instance.HaulToBuildableProperties!,
                ReservedUpgradeItems.FindAll(item => !IsDelivered(item)));
    }

    /// <summary>What was delivered and what is set aside add up to exactly the cost.</summary>
    public bool HasReservedUpgradeResources()
    {
        // For a cost of 10, 6 delivered and 4 set aside pass; 9 or 11 in all do not.
        if (_properties.Upgrade is not null)
            return Array.TrueForAll(_properties.UpgradeResources,
                entry => CountUpgradeItems(entry.ItemProperties) == entry.Amount);
        Log.Info($"BUILDABLE::Upgrade for buildable {Name} is null.", this);
        return false;
    }

    public void StartUpgrade()
    {
        if (BuildPhase != BuildPhase.UpgradeHaulTo || _properties.Upgrade is not { } upgrade) return;
        var isInstant = BuildingDevTools.InstantBuild;
        // Reservations do not count here: the materials must lie in the building.
        if (!isInstant && !Inventory.ReturnContainsItems(_properties.UpgradeResources, SubInventoryType.Resources)) return;
        var successor = upgrade.Prefab.Instantiate(Transform.Position, Transform.Rotation);
        // The index -1 lets the successor draw its visual, while the outline stays that of this
        // building.
        successor.Initialize(Community, -1, OutlinePositions);
        if (_customName is not null) successor.Name = _customName;
        if (isInstant) successor.FinishBuilding();
        else successor.StartUpgradedBuilding(this);
        // Extensions hand on their state before Remove, which tells each of them to go.
        foreach (var extension in _buildableExtendables) extension.Upgrade(successor);
        Remove(successor);
        // The event names the old building, which has left the community by now.
        BuildableEvent.Dispatch(GameEventType.BuildableUpgraded, this);
    }

    public void CancelUpgrade()
    {
        if (BuildPhase is not (BuildPhase.UpgradeShutdown or BuildPhase.UpgradeHaulTo)) return;
        // Read before anything is released. A haul may have brought something or still be under
        // way; during the shutdown, only loose materials call for hauling back.
        var mustHaulBack = BuildPhase == BuildPhase.UpgradeHaulTo || HasLooseMaterials;
        ReleaseUpgradeItems();
        if (!mustHaulBack)
        {
            FinishBuilding();
            return;
        }
        // Called off rather than merely stopped, so that its end does not start the upgrade
        // through MovePhaseOn.
        CallOffProject(ProjectFlags.Cancelled | ProjectFlags.InventoryMustBeEmpty);
        RegisterResourceProvider();
        ChangeBuildPhase(BuildPhase.UpgradeHaulFrom);
        // Checks at once, since with nothing to carry off no inventory change may follow.
        UpdateUpgradeHaulFrom();
    }

    // What it had set aside came back with the save.
    void ResumeUpgrade()
    {
        // RestorePhase had finished the building, so the shutdown begins anew; hauling waits for
        // the next TryToStartUpgrade.
        ChangeBuildPhase(BuildPhase.UpgradeShutdown);
        Shutdown();
    }

    /// <summary>
    /// Runs on the successor. Both hand-overs come before SetHealth, so that its health starts from
    /// the materials it took over.
    /// </summary>
    void StartUpgradedBuilding(Buildable antecede)
    {
        antecede.Inventory.HandOverItems(SubInventoryType.Composition, Inventory);
        antecede.Inventory.HandOverItems(SubInventoryType.Resources, Inventory);
        SetHealth(Inventory.ReturnCompositionProgress());
        BuildBuildable();
    }

    void UpdateUpgradeHaulFrom()
    {
        // A project that still lingers may yet unload here, so both conditions must hold.
        if (AssignedProject is not null || HasLooseMaterials) return;
        FinishBuilding();
        UnregisterResourceProvider();
    }

    void RetryUpgradeHaul()
    {
        // Not marked as called off: if the project ends at once, MovePhaseOn clears the
        // reservations and tries StartUpgrade. Should that succeed, the phase has changed and the
        // next line stops the retry.
        AssignedProject?.Stop(ProjectFlags.BugFix);
        if (BuildPhase != BuildPhase.UpgradeHaulTo) return;
        ChangeBuildPhase(BuildPhase.UpgradeShutdown);
        ReserveUpgradeItems();
        TryToStartUpgrade();
    }

    /// <summary>Sets aside what is neither here nor set aside yet, once the town has all of it.</summary>
    void ReserveUpgradeItems()
    {
        // With a cost of 10, 6 delivered and 1 set aside, 3 are missing. Kinds that are covered,
        // or more than covered, drop out.
        var missing = _properties.UpgradeResources
            .Select(
                entry => new CountedItemProperty(entry.ItemProperties, entry.Amount - CountUpgradeItems(entry.ItemProperties)))
            .Where(entry => entry.Amount > 0).ToList();
        // All or nothing: if the town lacks part of it, nothing is reserved.
        if (missing.Count == 0 || !ResourceManager.AreCommunityResourcesAvailable(missing)) return;
        foreach (var item in ResourceManager.ReserveClosestItems(this, missing) ?? [])
        {
            // What the building has made itself needs no hauler.
            if (item.Inventory == Inventory && item.SubInventory == SubInventoryType.Export)
            {
                // It moves straight to Resources, where CountUpgradeItems finds it as delivered;
                // it needs neither reservation nor place in the list.
                item.CancelReservation();
                Inventory.MoveToSubInventory(item, SubInventoryType.Resources);
            }
            else ReservedUpgradeItems.Add(item);
        }
    }

    void ReleaseUpgradeItems()
    {
        // Once a project hauls them, the reservations are its to release.
        foreach (var item in ReservedUpgradeItems)
            if (item.IsReserved && item.Project is null) item.CancelReservation();
        // Items that a project hauls leave the list too, though their reservations stand.
        ReservedUpgradeItems.Clear();
    }

    /// <summary>
    /// A reserved item that has arrived is still in the list, so the second term skips it;
    /// otherwise it would count twice.
    /// </summary>
    int CountUpgradeItems(ItemProperties kind) =>
        Inventory.ReturnCount(kind, SubInventoryType.Resources, includeReserved: true) +
        ReservedUpgradeItems.Count(item => item.Properties == kind && !IsDelivered(item));

    bool IsDelivered(Item item) => item.Inventory == Inventory && item.SubInventory == SubInventoryType.Resources;
}
