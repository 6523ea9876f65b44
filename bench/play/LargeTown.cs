using Wrackle.Tests;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>
/// A town that is handed its people and buildings, and then works like any other. Since it never sails, a trader brings what
/// the sea would, and takes away what the workshops make.
/// </summary>
sealed class LargeTown(Headless game, int drifters) : Adviser
{
    const float BuildingsADrifter = 1.5f;
    const float SpareWeight = 400;

    /// <summary>Up to 199 people the town keeps its plan, so that its figures stay comparable.</summary>
    const int DriftersALane = 40;

    /// <summary>Of thirty buildings, for twenty drifters; the first of each kind stand nearest to the heart.</summary>
    static readonly string[] Quarter =
    [
        "general_store", "house", "water_tank", "wind_turbine", "machine_shop", "kitchen", "house", "salt_boiler", "workshop",
        "battery_bank", "treadwheel", "fishing_hut", "house", "general_store", "field", "forge", "tar_kiln", "dew_catcher",
        "sail_loft", "house", "research_station", "kitchen", "salt_boiler", "curing_rack", "kelp_line", "workshop", "sick_bay",
        "house", "bird_house", "salvager",
    ];

    static readonly string[] Imports = ["driftwood", "herring", "old_net", "scrap", "bottles", "copper", "mussels"];
    static readonly string[] Exports = ["planks", "rope", "canvas", "fittings", "glass", "coil", "tar", "potato", "kelp"];

    readonly ToolHands _hands = new(game);

    public static int Buildings => Town.Buildables.Count(building => building.Stands() && !building.Get<Hookable>().Exists());

    public void Grow()
    {
        UI.ClosePanel(PanelID.TownNamingPanel);
        // The last node is left for the researchers.
        foreach (var node in GameSettings.Instance!.TechTree.Nodes.SkipLast(1)) node.Unlock();
        BuildingDevTools.InstantBuild = true;
        Build();
        BuildingDevTools.InstantBuild = false;
        while (People < drifters) GameManager.AgentManager!.SpawnStartingAgent(AgentDescriptor.CreateInstance());
        Bring("water", 2 * drifters);
        Bring("grilled_fish", 2 * drifters);
        Bring("charcoal", drifters / 4);
        CameraController.Instance!.LoadPreset(overridePosition: true);
    }

    /// <summary>The trader calls, and the automatic player's advisers give their orders.</summary>
    public void GiveOrders()
    {
        foreach (var kind in Imports) Bring(kind, kind == "driftwood" ? drifters : drifters / 3);
        foreach (var kind in Exports)
            for (var surplus = Stock(kind) - drifters / 5; surplus > 0; surplus--) ItemDevTools.RemoveItem(Kind(kind));
        Town.ForceStorageLateUpdate();
        var list = new ShoppingList();
        Steward.WriteDown(list);
        foreach (var kind in Exports) list.Add(kind, drifters);
        Bosun.AssignDuties();
        Foreman.GiveOrders(list);
        Beachcomber.SendOut(list);
    }

    static void Bring(string kind, int upTo)
    {
        for (var lacking = upTo - Stock(kind); lacking > 0 && Town.ReturnAvailableStorages(new(Kind(kind))).Count > 0; lacking--)
            Town.SpawnItemToAvailableStorage(Kind(kind));
    }

    void Build()
    {
        var surveyor = new Surveyor(_hands, lanes: Math.Max(4, drifters / DriftersALane), laneLength: 7);
        var electrician = new Electrician(_hands);
        var wanted = (int)(drifters * BuildingsADrifter);
        for (var boats = 0; boats < 1 + drifters / 50; boats++)
        {
            Put("mooring_point");
            _hands.Put(Building("SalvagingBoat"), Town.ReturnAllMooringPoints(onlyAvailable: true)[0].MooringTransform);
        }
        for (var next = 0; Buildings < wanted;)
            Put(Engine.TownAvailableTugCapacity < SpareWeight ? "tug_boat" : Quarter[next++ % Quarter.Length]);
        var potato = Assets.Get<DecorationProperties>("potato_plant");
        foreach (var field in Town.Buildables.FindAll(building => building.Properties == Building("field")))
            for (var plants = 0; plants < 6; plants++) _hands.TryDecorate(potato, field.Get<DecorationSlots>()!);

        void Put(string building)
        {
            for (var tries = 0; !surveyor.TryPlace(Building(building)); tries++)
                if (tries > 20) throw new InvalidOperationException($"No place for '{building}' after {Buildings} buildings.");
            for (var cables = 0; cables < 4; cables++)
            {
                game.Step();
                electrician.Connect();
            }
        }
    }
}
