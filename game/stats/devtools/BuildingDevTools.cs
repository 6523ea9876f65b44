namespace WrackleGame;

/// <summary>The developer's switches for building. They last until the program ends and are not saved.</summary>
public sealed partial class BuildingDevTools : Component
{
    static readonly PerProcess<(bool AutoSpawnResources, bool InstantBuild, bool InstantUnlock)> Switches = new(() => default);

    /// <summary>What a placement costs appears in the stores first.</summary>
    public static bool AutoSpawnResources { get => Switches.Value.AutoSpawnResources; set =>
        Switches.Value.AutoSpawnResources = value; }

    /// <summary>Whatever is placed or upgraded is finished at once, for nothing.</summary>
    public static bool InstantBuild { get => Switches.Value.InstantBuild; set => Switches.Value.InstantBuild = value; }

    /// <summary>One click unlocks a node of the tech tree.</summary>
    public static bool InstantUnlock { get => Switches.Value.InstantUnlock; set => Switches.Value.InstantUnlock = value; }

    /// <summary>False when the stores ran out of room; what was spawned until then stays.</summary>
    public static bool TryAutoSpawnResources(IEnumerable<CountedItemProperty> resourcesToSpawn)
    {
        if (!AutoSpawnResources || Community.PlayerCommunity is not { } town) return true;
        foreach (var counted in resourcesToSpawn)
            for (var i = 0; i < counted.Amount; i++)
                if (!town.SpawnItemToAvailableStorage(counted.ItemProperties)) return false;
        town.ForceStorageLateUpdate();
        return true;
    }
}
