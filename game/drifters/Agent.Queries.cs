namespace WrackleGame;

/// <summary>What tasks and buildings ask of a drifter.</summary>
public sealed partial class Agent
{
    /// <summary>Aboard a boat things go into the boat.</summary>
    public Inventory ReturnInventory() => Boat.Exists() ? Boat.Buildable.Inventory : Inventory;

    public Buildable? ReturnCurrentBuildable()
    {
        if (IsCaptain && Boat.Exists()) return Boat.Buildable;
        return (_navigator.CurrentNode as HierarchicalNode)?.Marker.OrNull()?.Construction.OrNull()?.Buildable;
    }

    /// <summary>Of two equally near ones the later.</summary>
    public Construction ReturnClosestConstruction(bool onlyFinished)
    {
        var closest = Construction.Townheart!;
        var least = DistanceTo(closest);
        foreach (var construction in Community.PlayerCommunity!.Constructions)
        {
            if (onlyFinished && construction.Buildable.BuildPhase != BuildPhase.Finished) continue;
            var distance = DistanceTo(construction);
            if (distance <= least) (closest, least) = (construction, distance);
        }
        return closest;
    }

    /// <summary>The town's heart counts as one, and wins a tie.</summary>
    public Construction ReturnClosestWalkwayConstruction()
    {
        var closest = Construction.Townheart!;
        var least = DistanceTo(closest);
        foreach (var buildable in Community.PlayerCommunity!.Buildables)
        {
            if (buildable.BuildPhase != BuildPhase.Finished || !buildable.IsWalkway) continue;
            if (!buildable.TryGet<Construction>(out var construction)) continue;
            var distance = DistanceTo(construction);
            if (distance < least) (closest, least) = (construction, distance);
        }
        return closest;
    }

    /// <summary>Measured from where the item lies.</summary>
    public Storage? ReturnClosestStorage(Item item)
    {
        var from = item.Inventory.OrNull()?.Transform.Position ?? Transform.Position;
        var closest = Community?.ReturnAvailableStorages(item)
            .MinBy(storage => Vector3.Distance(storage.Transform.Position, from));
        if (!closest.Exists()) Log.Warning($"No available storage found to {Name} for {item.Properties.Name}!", this);
        return closest;
    }

    /// <summary>Turns about the upright axis only.</summary>
    public void LookAtObject(Transform targetTransform)
    {
        var direction = (targetTransform.Position - Transform.Position).Leveled().Direction();
        if (!direction.Near(Vector3.Zero)) Transform.Rotation = Angles.LookRotation(direction);
    }

    /// <summary>Moves the first item; one that the other side refuses stays with the drifter.</summary>
    public void DropToInventory(Inventory inventory, SubInventoryType subInventoryType)
    {
        if (Inventory.PeekAtFirstItem(subInventoryType) is not { } first || Inventory.TakeItem(first) is not { } item) return;
        if (!inventory.AddItem(item, subInventoryType)) Inventory.AddItem(item, subInventoryType);
    }

    public void SetHouse(House? house)
    {
        if (ReferenceEquals(house, ReservedHouse)) return;
        ReservedHouse = house;
        AgentEvent.Dispatch(GameEventType.AgentHouseUpdated, this);
    }

    /// <summary>What is learnt at school doesn't depend on the mood.</summary>
    public bool Study(float studyTime, float experienceGainPerSecond)
    {
        if (studyTime <= 0) return false;
        ExpertiseManager.Instance?.IncreaseExperience(this, studyTime * experienceGainPerSecond, applyMoraleEffect: false);
        return true;
    }

    float DistanceTo(Component other) => Vector3.Distance(Transform.Position, other.Transform.Position);
}
