using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Lets walkways and buildings dock to a building's outline. Only the hearts and the decks have one.</summary>
public sealed partial class Hookable : Component, IBuildableExtendable, IPersistentReference
{
    static readonly PerScene<List<Hookable>> All = new(() => []);

    /// <summary>How far above the floating body the ends of walkways are fixed.</summary>
    [Authored] public float HookHeightOffset;
    /// <summary>Walkways start on a circle around its middle instead of at an edge.</summary>
    [Authored] public bool RotateAroundHook;
    [Authored] public float RotateRadius = 1;

    WalkwaySegment? _walkwaySegment;
    bool _isHookable;

    /// <summary>Those that can be hooked to at this moment.</summary>
    public static List<Hookable> Hookables => All.Value;

    public Buildable Buildable { get; private set; } = null!;
    public Construction Construction { get; private set; } = null!;
    public bool Active { get; private set; }
    public int PersistentIndex { get; set; } = -1;

    protected override void OnLateFrame()
    {
        if (_isHookable != IsHookable(Buildable)) UpdateListing();
    }

    protected override void OnDestroyed() => Hookables.Remove(this);

    public static bool IsHookable(Buildable? buildable) => buildable.Exists() && !buildable.IsLeaving;

    public void Initialize(Buildable buildable, bool restored = false)
    {
        Buildable = buildable;
        Construction = buildable.ReturnExtendable<Construction>()
            ?? throw new NotSupportedException($"Hookable {buildable.Properties.Name} has no construction component.");
        _walkwaySegment = Get<WalkwaySegment>();
        UpdateListing();
        InitializeEdges(buildable);
    }

    public void Activate()
    {
        Active = true;
        if (!_isHookable) return;
        Hookables.AddUnique(this);
        // The architect may have moved the building.
        InitializeEdges(Buildable);
    }

    public void Deactivate()
    {
        Shutdown();
        BuildPontonsForNeighbouringSegments();
    }

    public void Shutdown()
    {
        Active = false;
        Hookables.Remove(this);
    }

    public void Remove()
    {
        Hookables.Remove(this);
        BuildPontonsForNeighbouringSegments();
    }

    /// <summary>Only when nothing would be cut off from the town without it.</summary>
    public bool CanBeSalvaged() => _walkwaySegment.Exists()
        ? _walkwaySegment.CanBeSalvaged()
        : Construction.NeighbourConstructions.TrueForAll(neighbour => neighbour.IsConnectedToTownheart(Construction));

    public bool CanBeDeconstructed() => CanBeSalvaged();

    public bool CanBeUpgraded() => true;

    public IBuildableExtendablePersistentData ReturnPersistentData() => new HookablePersistentData(this);

    /// <summary>A pontoon takes a building only while a walkway that stays leads to it.</summary>
    public bool CanHookConstruction() => !Buildable.TryReturnBuildableExtendable<WalkwayPonton>(out var ponton) ||
        ponton.NeighbouringWalkwaySegments.Any(segment => IsHookable(segment.Buildable));

    public bool TryReturnWalkwaySegment([NotNullWhen(true)] out WalkwaySegment? walkwaySegment) =>
        (walkwaySegment = _walkwaySegment).Exists();

    /// <summary>The place on this deck from which a neighbour at that position is built.</summary>
    public bool TryReturnClosestHierarchicalNodeMarker([NotNullWhen(true)] out HierarchicalNodeMarker? closestMarker,
        Vector3 position)
    {
        closestMarker = _walkwaySegment.Exists()
            ? _walkwaySegment.ReturnClosestHierarchicalNodeMarker(position)
            : Construction.Target.PrimaryMarker.OrNull()?.ReturnChildClosestToPoint(position);
        return closestMarker.Exists();
    }

    /// <summary>Adds the looks of the neighbours that would be cut off without it.</summary>
    public void ReturnBlockingNeighbours(List<VisualPrefab> blockingConstructions)
    {
        foreach (var neighbour in Construction.NeighbourConstructions)
            if (!neighbour.IsConnectedToTownheart(Construction)) blockingConstructions.Add(neighbour.Buildable.SpawnedVisual);
    }

    /// <summary>The walkways that end here get pontoons of their own, since this is going or being lifted.</summary>
    public void BuildPontonsForNeighbouringSegments()
    {
        if (Buildable.ReturnExtendable<WalkwayPonton>().Exists()) return;
        foreach (var segment in Buildable.Community.WalkwaySegments.ToArray())
            if (segment.IsHookedTo(this, out var isHookedToEnd)) segment.MoveEndToNewPonton(isHookedToEnd);
    }

    void UpdateListing()
    {
        _isHookable = IsHookable(Buildable);
        if (_isHookable) Hookables.AddUnique(this);
        else Hookables.Remove(this);
    }
}

/// <summary>Only lets walkways refer to it: the edges follow from the outline.</summary>
[Serializable]
public sealed class HookablePersistentData(Hookable hookable) : BuildableExtendablePersistentData<Hookable>(hookable);
