/*
 * Keeps a list of the walkways among the neighbours of its construction and decides from it when
 * the pontoon may be salvaged and when it must go. Initialize fills the list and a change of
 * neighbours rebuilds it, with a removal handler on each walkway listed. When such a walkway is
 * removed and the list runs empty, the pontoon removes itself.
 */
namespace WrackleGame;

/// <summary>The float on which walkways end and meet. It is salvaged through them and goes with the last of them.</summary>
public sealed partial class WalkwayPonton : BuildableExtendableBase, IPersistentReference
{
    readonly List<WalkwaySegment> _neighbouringWalkwaySegments = [];

    public int PersistentIndex { get; set; } = -1;
    public Construction Construction { get; private set; } = null!;
    public IReadOnlyList<WalkwaySegment> NeighbouringWalkwaySegments => _neighbouringWalkwaySegments;

    /// <summary>
    /// Comparing counts is enough, as the list holds neighbours without duplicates. Two walkways
    /// and a mast give 3 against 2, so false.
    /// </summary>
    bool HasOnlyWalkways => Construction.NeighbourConstructions.Count == _neighbouringWalkwaySegments.Count;

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        Construction = Get<Construction>()!;
        Construction.OnNeighbourChangeEvent.Add(UpdateWalkwayNeighbours);
        // Picks up neighbours that were linked before the handler was added.
        UpdateWalkwayNeighbours();
        ListenToPoleSlots();
        buildable.Community.AddWalkwayPonton(this);
    }

    public override void Finish(bool restored = false)
    {
        if (!HasOnlyWalkways) return;
        foreach (var segment in _neighbouringWalkwaySegments.ToArray()) segment.Buildable.CancelDeconstruction();
    }

    public override void Shutdown() => Active = false;

    public override void Remove()
    {
        Buildable.Community.RemoveWalkwayPonton(this);
        Construction.OnNeighbourChangeEvent.Remove(UpdateWalkwayNeighbours);
        ForgetWalkwayNeighbours();
    }

    /// <summary>Only when it carries nothing, and each of its walkways can go and reaches the town by its other end.</summary>
    public override bool CanBeSalvaged()
    {
        // Without slots the comparison is null == false, which is false, so their absence doesn't
        // forbid salvage.
        if (EnergyPole.Exists() || _energyPoleSlots.OrNull()?.CanBeSalvaged() == false) return false;
        // True for a pontoon without neighbours. It asks for ReturnNeighboursBlockSalvaging and
        // not ReturnCanSalvage, because the latter can come back to this method and the two would
        // call each other without end.
        return HasOnlyWalkways && _neighbouringWalkwaySegments.TrueForAll(segment =>
            !segment.ReturnNeighboursBlockSalvaging() && segment.Construction.IsConnectedToTownheart(Construction));
    }

    public override bool CanBeDeconstructed() => CanBeSalvaged();

    public override bool CanBeUpgraded() => true;

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new PontonPersistentData(this);

    public bool NeighbouringWalkwaysFinished() =>
        _neighbouringWalkwaySegments.TrueForAll(segment => segment.Buildable.BuildPhase == BuildPhase.Finished);

    /// <summary>
    /// Goes through a copy, last walkway first, since RemoveWalkwayNeighbour takes entries out of
    /// the list meanwhile.
    /// </summary>
    public void SalvageWalkwayNeighbours()
    {
        // A walkway that was never built is gone inside the call.
        foreach (var segment in Enumerable.Reverse(_neighbouringWalkwaySegments.ToArray()))
            if (segment.Exists()) segment.Buildable.Salvage();
    }

    /// <summary>For the architect, who lifts a dead end: its one walkway goes, and the pontoon with it.</summary>
    public bool RemoveAttachedWalkwaySegment()
    {
        if (_neighbouringWalkwaySegments.Count > 1)
            Log.Exception(new NotSupportedException(
                "Only pontons with a 1 or no walkway segment attached should invoke RemoveAttachedWalkwaySegment."), this);
        // With no walkway this returns false silently; with several it does so after the logged
        // exception, and nothing is removed.
        if (_neighbouringWalkwaySegments is not [var only]) return false;
        only.Buildable.Deactivate();
        only.Buildable.Remove();
        return true;
    }

    /// <summary>Adds the looks of all that it holds, for the architect to flash.</summary>
    public void ReturnBlockingNeighbours(List<VisualPrefab> blockingConstructions)
    {
        // A mast that is a building is among these neighbours already, so the pole is added
        // separately just when it is a decoration.
        blockingConstructions.AddRange(
            Construction.NeighbourConstructions.Select(neighbour => neighbour.Buildable.SpawnedVisual));
        if (EnergyPole.OrNull()?.Decoration.OrNull() is { } pole) blockingConstructions.Add(pole.SpawnedVisual);
    }

    /// <summary>
    /// An empty result doesn't remove the pontoon here. TrySpawnPonton places one before linking
    /// it, so it has to survive a moment without walkways.
    /// </summary>
    void UpdateWalkwayNeighbours()
    {
        ForgetWalkwayNeighbours();
        foreach (var neighbour in Construction.NeighbourConstructions) AddWalkwayNeighbour(neighbour.Buildable);
    }

    void AddWalkwayNeighbour(Buildable buildable)
    {
        // AddUnique comes last so that a walkway already listed doesn't get a second handler.
        if (buildable.TryGet<WalkwaySegment>(out var segment) && _neighbouringWalkwaySegments.AddUnique(segment))
            buildable.OnBuildableRemovedEvent.Add(RemoveWalkwayNeighbour);
    }

    void RemoveWalkwayNeighbour(Buildable buildable)
    {
        buildable.OnBuildableRemovedEvent.Remove(RemoveWalkwayNeighbour);
        _neighbouringWalkwaySegments.RemoveAll(segment => segment.Buildable == buildable);
        if (_neighbouringWalkwaySegments.Count == 0) Buildable.Remove();
    }

    void ForgetWalkwayNeighbours()
    {
        // The handlers go before the list is cleared, as the list is what tells where they are.
        foreach (var segment in _neighbouringWalkwaySegments)
            segment.Buildable.OnBuildableRemovedEvent.Remove(RemoveWalkwayNeighbour);
        _neighbouringWalkwaySegments.Clear();
    }
}
