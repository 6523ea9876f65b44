namespace WrackleGame;

// What it is tied to, and whether that leads to the town's heart.
public sealed partial class Construction
{
    static readonly PerScene<Signal> AnyNeighboursChanged = new(() => new());
    static readonly PerScene<HashSet<Construction>> Visited = new(() => []);

    /// <summary>Some construction gained or lost a neighbour.</summary>
    public static Signal OnNeighboursChangedEvent => AnyNeighboursChanged.Value;

    /// <summary>This one gained or lost a neighbour.</summary>
    public Signal OnNeighbourChangeEvent { get; } = new();

    public List<Construction> NeighbourConstructions { get; } = [];

    /// <summary>Ties both to each other.</summary>
    public void LinkNeighbour(Construction neighbour)
    {
        AddNeighbourConstruction(neighbour);
        neighbour.AddNeighbourConstruction(this);
    }

    /// <summary>In this direction only; false when it is a neighbour already.</summary>
    public bool AddNeighbourConstruction(Construction neighbour)
    {
        if (!NeighbourConstructions.AddUnique(neighbour)) return false;
        OnNeighboursChanged();
        return true;
    }

    /// <summary>In this direction only.</summary>
    public bool RemoveNeighbour(Construction neighbour)
    {
        if (!NeighbourConstructions.Remove(neighbour)) return false;
        OnNeighboursChanged();
        return true;
    }

    public void RemoveNeighbours()
    {
        while (NeighbourConstructions is [.., var last]) RemoveNeighbour(last);
    }

    /// <summary>The building that replaces this one takes over its neighbours.</summary>
    public void Upgrade(Buildable upgradedBuildable)
    {
        if (!upgradedBuildable.TryReturnBuildableExtendable<Construction>(out var successor)) return;
        foreach (var neighbour in NeighbourConstructions.ToArray()) neighbour.LinkNeighbour(successor);
    }

    /// <summary>Sites carry the connection; what is being salvaged doesn't.</summary>
    /// <param name="ignoredConstruction">Counts as gone already.</param>
    public bool IsConnectedToTownheart(Construction? ignoredConstruction = null)
    {
        var visited = Visited.Value;
        visited.Clear();
        if (ignoredConstruction.Exists()) visited.Add(ignoredConstruction);
        return ReachesTownheart(visited);
    }

    bool ReachesTownheart(HashSet<Construction> visited)
    {
        if (this == Townheart) return true;
        visited.Add(this);
        foreach (var neighbour in NeighbourConstructions)
            if (!visited.Contains(neighbour) && !neighbour.IsBeingSalvaged() && neighbour.ReachesTownheart(visited)) return true;
        return false;
    }

    void OnNeighboursChanged()
    {
        OnNeighbourChangeEvent.Raise();
        OnNeighboursChangedEvent.Raise();
        UpdateBuildPhaseTargetMarker();
    }
}
