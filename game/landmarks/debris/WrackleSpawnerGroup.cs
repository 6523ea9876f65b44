namespace WrackleGame;

/// <summary>The pieces of debris of one owner. A piece leaves the group when it has been salvaged.</summary>
public sealed class WrackleSpawnerGroup
{
    readonly Action<WrackleSpawner> _removeSpawner;

    public WrackleSpawnerGroup(int capacity = 4) => (Spawners, _removeSpawner) = (new(Math.Max(0, capacity)), RemoveSpawner);

    public WrackleSpawnerGroup(List<ItemProperties> kinds) : this(kinds.Count)
    {
        foreach (var kind in kinds) AddSpawner(WrackleSpawner.CreateFromItemProperties(kind));
    }

    public WrackleSpawnerGroup(List<CompositedWrackleProperties> bundles) : this(bundles.Count)
    {
        foreach (var bundle in bundles) AddSpawner(WrackleSpawner.CreateFromCompositeWrackleProperties(bundle));
    }

    public List<WrackleSpawner> Spawners { get; }

    public ISpawnerEvent OnSalvaged { get; } = new();

    public void AddSpawner(WrackleSpawner spawner)
    {
        spawner.LeavesGroup += _removeSpawner;
        Spawners.Add(spawner);
    }

    public void AddWrackle(Wrackle? wrackle)
    {
        if (wrackle.Exists()) AddSpawner(WrackleSpawner.CreateFromWrackle(wrackle));
    }

    public void RemoveSpawner(WrackleSpawner spawner)
    {
        if (!Spawners.Remove(spawner)) return;
        spawner.LeavesGroup -= _removeSpawner;
        OnSalvaged.Raise(spawner);
    }

    /// <summary>At once also while a game loads: the work that is restored next expects the pieces in the scene.</summary>
    public void Spawn(PointOfInterestSpawner pointOfInterest)
    {
        if (pointOfInterest.State == ISpawnerState.DoNotSpawn) return;
        foreach (var spawner in Spawners) spawner.Spawn(pointOfInterest);
    }

    /// <summary>For an owner that goes away: the pieces that had no object are forgotten.</summary>
    public bool Despawn(bool destroyInstance)
    {
        Spawners.RemoveAll(spawner => !spawner.Despawn(destroyInstance));
        return true;
    }

    public void ClearSpawners()
    {
        Despawn(destroyInstance: false);
        Spawners.Clear();
    }

    public void SetWorldTileOffset(Vector3 offset)
    {
        foreach (var spawner in Spawners) spawner.SetWorldTileOffset(offset);
    }

    public void Move(Vector3 movement)
    {
        foreach (var spawner in Spawners)
            if (!spawner.IsOutOfRange) spawner.Move(movement);
    }

    public void RepositionRelativeToTownheart(Vector3 townheartPosition, Quaternion townheartRotation)
    {
        foreach (var spawner in Spawners)
            if (!spawner.IsOutOfRange) spawner.RepositionRelativeToTownheart(townheartPosition, townheartRotation);
    }

    public void CountItems(InventoryAuditor auditor)
    {
        foreach (var spawner in Spawners) spawner.CountItems(auditor);
    }

    public void CountItemsInRange(InventoryAuditor auditor, float range)
    {
        foreach (var spawner in Spawners) spawner.CountItemsInRange(auditor, range);
    }

    /// <summary>Appends those whose object lies within the range.</summary>
    public void SpawnersInRange(Vector3 position, float range, List<WrackleSpawner> result)
    {
        foreach (var spawner in Spawners)
            if (spawner.Instance.Exists() && spawner.Instance.Transform.Position.IsInRange(position, range)) result.Add(spawner);
    }

    /// <summary>One step of a search through several groups: the best so far goes in, the best comes out.</summary>
    public WrackleSpawner? ReturnClosestWrackleSpawner(
        Vector3 position, ref float shortestDistanceSquared, WrackleSpawner? closestSpawner)
    {
        foreach (var spawner in Spawners)
        {
            if (!spawner.Instance.Exists()) continue;
            var distance = spawner.Instance.Transform.Position.DistanceToSquared(position);
            if (distance < shortestDistanceSquared) (shortestDistanceSquared, closestSpawner) = (distance, spawner);
        }
        return closestSpawner;
    }

    /// <summary>The look of each piece, so the same one many times.</summary>
    public IEnumerable<WrackleProperties> GetAllWrackleProperties() =>
        Spawners.Select(spawner => spawner.Properties).OfType<WrackleProperties>();
}
