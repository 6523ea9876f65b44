/*
 * Puts a loaded building back into the phase it was saved in. RestorePhase sets the phase, settles
 * items that were in a builder's hands and derives health from the composition. The switch then
 * resumes the work, goes on to the next step, or finishes the building and repeats its order.
 * Steps that start new work wait until play resumes.
 */
namespace WrackleGame;

/// <summary>Taking up the work of a phase again after loading.</summary>
public sealed partial class Buildable
{
    /// <summary>
    /// Extensions that return null are dropped, so positions here need not match those in the
    /// extension list.
    /// </summary>
    public IBuildableExtendablePersistentData[] ReturnExtendablesPersistentData() =>
        [.. _buildableExtendables.Select(extension => extension.ReturnPersistentData())
            .OfType<IBuildableExtendablePersistentData>()];

    /// <summary>After Initialize, once the inventory is restored. The item in a builder's hands counts as moved.</summary>
    public void RestorePhase(BuildPhase phase, bool cancelConstructionAfterHaul = false, bool wasBuilt = false)
    {
        (CancelConstructionAfterHaul, WasBuilt) = (cancelConstructionAfterHaul, wasBuilt);
        ChangeBuildPhase(phase);
        if (phase == BuildPhase.Build) Inventory.MoveReservedResources(SubInventoryType.Resources, SubInventoryType.Composition);
        if (phase == BuildPhase.Deconstructing)
            Inventory.MoveReservedResources(SubInventoryType.Composition, SubInventoryType.Resources);
        SetHealth(Inventory.ReturnCompositionProgress());
        switch (phase)
        {
            // Everything was already built in, so there is nothing left to build and the site is
            // finished once play resumes.
            case BuildPhase.Build when !HasLooseMaterials:
                FinalUpdate.RegisterPlayResumedOneShot(FinishRestoredSite);
                break;
            case BuildPhase.Deconstructing when !Inventory.HasItems(SubInventoryType.Composition, includeReserved: true):
            case BuildPhase.HaulFrom:
                // With restore set, an empty building is not removed here; the next
                // OnInventoryUpdated, such as the one from OnStarted, does that.
                PlaceBuildingLines();
                HaulFromBuildable(restore: true);
                break;
            // At health 0.4 it stays in this phase; at 1 it falls to the default case.
            case BuildPhase.SalvageShutdown when Health < 1:
            case BuildPhase.Build or BuildPhase.Deconstructing or BuildPhase.HaulTo or BuildPhase.UpgradeHaulTo:
                PlaceBuildingLines();
                break;
            case BuildPhase.UpgradeHaulFrom:
                RegisterResourceProvider();
                break;
            default:
                // A building that was shutting down comes back whole and is given its order again.
                if (phase == BuildPhase.SalvageShutdown) FinalUpdate.RegisterPlayResumedOneShot(Salvage);
                if (phase == BuildPhase.UpgradeShutdown) FinalUpdate.RegisterPlayResumedOneShot(ResumeUpgrade);
                FinishBuilding(restored: true);
                break;
        }
    }

    void FinishRestoredSite()
    {
        // The phase may have changed between loading and resuming.
        if (BuildPhase != BuildPhase.Build) return;
        DismissBuilders();
        FinishBuilding();
    }
}
