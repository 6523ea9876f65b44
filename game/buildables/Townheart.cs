namespace WrackleGame;

/// <summary>The building with which a new town begins.</summary>
public static class Townheart
{
    public static StartingScenarioProperties Scenario => GameSettings.Instance!.SessionSettings.StartingScenario;

    /// <summary>Only its look so far: it belongs to nobody until it is set up.</summary>
    public static Buildable Spawn(BuildableProperties properties)
    {
        var heart = properties.Prefab.Instantiate(Scenario.PositionTownheart, Quaternion.Identity);
        heart.InitializeVisual(0);
        return heart;
    }

    /// <summary>The heart chosen for this run, or the scenario's.</summary>
    public static void SetUpChosen() => SetUp(Spawn(Session.Profile?.ActiveRun?.TownheartProperties ?? Scenario.Townheart));

    /// <summary>Makes it the heart of the player's town, finished and with the first stock in it.</summary>
    public static void SetUp(Buildable heart)
    {
        var town = Community.PlayerCommunity!;
        heart.Initialize(town, 0);
        heart.FinishBuilding();
        foreach (var entry in Scenario.StartingResources)
            for (var i = 0; i < entry.Amount; i++) town.SpawnItemToAvailableStorage(entry.ItemProperties);
        heart.ReturnExtendable<MooringPoint>()?.SpawnStartingBoat();
    }
}
