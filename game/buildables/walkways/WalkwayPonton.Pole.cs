/*
 * Keeps track of the pontoon's energy pole in EnergyPole and ties the pole's lifetime to the
 * pontoon's. A decoration arrives and leaves through the slot events that ListenToPoleSlots
 * subscribes to, while a pole that is a building comes in through AttachEnergyPole, also when a
 * save is restored. DetachEnergyPole undoes the links of either kind, and an upgrade of the
 * pontoon hands the pole to its successor.
 */
namespace WrackleGame;

/// <summary>The one cable mast that a pontoon can carry: a decoration in its slot, or a building of its own.</summary>
public sealed partial class WalkwayPonton
{
    [Authored] DecorationSlots? _energyPoleSlots;

    public EnergyGridPole? EnergyPole { get; private set; }

    public void AttachEnergyPole(EnergyGridPole pole)
    {
        EnergyPole = pole;
        Buildable.OnBuildableUpgradedEvent.AddOnce(MoveEnergyPole);
        // A decoration needs no more, since its slot reports the removal. A building is linked as
        // a neighbour, which makes HasOnlyWalkways false, and it closes the slot to a second pole.
        if (pole.Decoration.Exists()) return;
        if (pole.Buildable.TryReturnBuildableExtendable<Construction>(out var mast)) Construction.AddNeighbourConstruction(mast);
        pole.Buildable.OnBuildableRemovedEvent.AddOnce(DetachEnergyPole);
        _energyPoleSlots.OrNull()?.SetPlacementAllowed(false);
    }

    /// <summary>
    /// The parameter is there to fit the removal event and isn't read.
    /// </summary>
    public void DetachEnergyPole(Buildable? buildable = null)
    {
        // Taken before EnergyPole is cleared, because the links to a building still have to be
        // undone through it.
        var mast = EnergyPole.OrNull()?.Buildable;
        EnergyPole = null;
        Buildable.OnBuildableUpgradedEvent.Remove(MoveEnergyPole);
        if (!mast.Exists()) return;
        if (mast.TryReturnBuildableExtendable<Construction>(out var construction)) Construction.RemoveNeighbour(construction);
        mast.OnBuildableRemovedEvent.Remove(DetachEnergyPole);
        _energyPoleSlots.OrNull()?.SetPlacementAllowed(true);
    }

    /// <summary>Sets something on the middle of the pontoon, to float with it.</summary>
    public void AttachTransform(Transform transform)
    {
        transform.SetParent(Buildable.BuoyantTransform);
        transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }

    void ListenToPoleSlots()
    {
        _energyPoleSlots.OrNull()?.OnDecorationAdded.Add(OnDecorationAdded);
        _energyPoleSlots.OrNull()?.OnDecorationRemoved.Add(OnDecorationRemoved);
    }

    void OnDecorationAdded(Decoration decoration)
    {
        if (!EnergyPole.Exists() && decoration.TryGetExtendable<EnergyGridPole>(out var pole)) AttachEnergyPole(pole);
    }

    void OnDecorationRemoved(Decoration decoration)
    {
        if (EnergyPole.Exists() && EnergyPole.Decoration == decoration) DetachEnergyPole();
    }

    void MoveEnergyPole(Buildable removed, Buildable upgraded)
    {
        // Kept in a local because DetachEnergyPole clears the property. Detaching first drops the
        // old pontoon's links and handlers before the successor adds its own.
        var pole = EnergyPole;
        DetachEnergyPole();
        if (!pole.Exists() || !upgraded.TryReturnBuildableExtendable<WalkwayPonton>(out var successor)) return;
        successor.AttachEnergyPole(pole);
        if (pole.Buildable.Exists()) successor.AttachTransform(pole.Buildable.Transform);
    }
}

/// <summary>A pole that is a decoration is saved with its slot instead.</summary>
[Serializable]
public sealed class PontonPersistentData(WalkwayPonton ponton) : BuildableExtendablePersistentData<WalkwayPonton>(ponton)
{
    public PersistentReference<EnergyGridPole>.Reference? EnergyGridPole =
        ponton.EnergyPole.Exists() && ponton.EnergyPole.Buildable.Exists() ? ponton.EnergyPole : null;

    public override void RestoreReferences()
    {
        if (!Instance.Exists()) return;
        if (EnergyGridPole.TryReturn(out var pole))
        {
            Instance.AttachEnergyPole(pole);
            Instance.AttachTransform(pole.Transform);
        }
        // A pontoon saved before it was finished is built now, while one in HaulFrom is left to
        // its salvage.
        if (Instance.Buildable.BuildPhase is not (BuildPhase.Finished or BuildPhase.HaulFrom))
            Instance.Buildable.BuildBuildable();
    }
}
