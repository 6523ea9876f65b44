using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The controls for a single action, on a canvas of their own beside a wreck.</summary>
public sealed class LandmarkControlsTests : IDisposable
{
    const string Controls = """
        Template test_controls:
          Canvas: {}
          /Row:
            LandmarkActionUIButtons:
              { projectToggle: /Row, agentCounter: /Row/Crew, button: /Row/Go, buttonText: /Row/Go/Label, cancelText: Hint_Place }
            LandmarkActionUIProjectToggle: { swimToggle: /Row/Swim, boatToggle: /Row/Boat }
            ToggleGroup: {}
            /Swim: { choice: swim }
            /Boat: { choice: sail }
            /Crew: { DrifterCounter: { toggleCache: { prefab: crew_toggle, parent: /Row/Crew } } }
            /Go: { button: Landmark_Salvage, TooltipButton: {} }
          /Card:
            LandmarkActionSalvageCategoryUI:
              descriptionText: /Card/Name
              salvagePanel: /Card/Items
              unlockButton: /Card/Pay
              unlockButtonText: /Card/Pay/Label
              overlay: /Card/Veil
              completedIcon: /Card/Done
            /Name: { value: name }
            /Items: { SalvagePanel: { itemSlots: { prefab: salvage_slot, parent: /Card/Items } } }
            /Pay: { button: Landmark_Salvage }
            /Veil: {}
            /Done: {}
          /Block:
            base: landmark_block
            active: true
            LandmarkActionSalvageUI: {}
            ScavengePanel: { itemSlots: { prefab: salvage_slot, parent: /Block }, unknownItemSlotPrefab: item_slot }
        """;

    readonly Town _town = Town.Start(drifters: 2, content: Controls);
    readonly SceneObject _controls = Assets.Get<Template>("test_controls").Root.Instantiate();
    readonly LandmarkSpawner _wreck;

    public LandmarkControlsTests() => _wreck = _town.Landmark("ship_wreck", (60, 0));

    LandmarkActionSalvage Salvage => _wreck.Action<LandmarkActionSalvage>();

    public void Dispose() => _town.Dispose();

    T At<T>(string path) where T : class => _controls.Find(path)!.Get<T>()!;

    [Fact]
    public void The_row_starts_and_cancels_its_action_and_holds_the_way_meanwhile()
    {
        _wreck.Category("timber").Toggle();
        At<LandmarkActionUIButtons>("Row").Initialize(Salvage);
        At<Toggle>("Row/Boat").IsOn = true;
        Assert.True(Salvage.UseBoat);
        At<Toggle>("Row/Swim").IsOn = true;
        At<CounterBase>("Row/Crew").SetCount(2);

        At<Button>("Row/Go").Click();
        Assert.Equal((false, 2), (Salvage.UseBoat, Salvage.Project!.AssignmentLimit));
        Assert.Equal(("Place", false), (At<Label>("Row/Go/Label").Text, At<Toggle>("Row/Boat").Interactable));

        At<Button>("Row/Go").Click();
        Assert.Equal((false, true), (Salvage.HasProject, At<Toggle>("Row/Boat").Interactable));
    }

    [Fact]
    public void A_locked_card_opens_for_its_price_and_takes_it_once()
    {
        var hold = _wreck.Category("locked");
        At<LandmarkActionSalvageCategoryUI>("Card").Initialize(Salvage, hold);
        var pay = At<Button>("Card/Pay");
        pay.Click();
        Assert.False(hold.Unlocked);

        _town.Give("tools 2");
        pay.Click();
        pay.Click();
        Assert.Equal((true, 1, false), (hold.Unlocked, _town.Stock("tools"), _controls.Find("Card/Veil")!.ActiveSelf));

        var slot = _controls.Find("Card")!.GetInChildren<MarkerPanelItemSlot>()!;
        var wasWanted = hold.IsItemFilterToggled(slot.Properties);
        slot.Get<Button>()!.Click();
        Assert.NotEqual(wasWanted, hold.IsItemFilterToggled(slot.Properties));
    }

    [Fact]
    public void The_unknown_slot_gives_way_to_the_kinds_and_a_block_shown_twice_switches_a_kind_once()
    {
        var finds = At<ScavengePanel>("Block");
        finds.AddUnknownItemSlot();
        finds.AddUnknownItemSlot();
        var unknown = Assert.Single(finds.GetAllInChildren<InventoryPanelItemSlot>());

        At<LandmarkActionSalvageUI>("Block").Initialize(Salvage);
        At<LandmarkActionSalvageUI>("Block").Initialize(Salvage);
        var slot = finds.GetInChildren<MarkerPanelItemSlot>()!;
        Salvage.ItemFilter[slot.Properties] = true;
        slot.Get<Button>()!.Click();

        Assert.False(unknown.Exists());
        Assert.False(Salvage.ReturnIsItemFilterToggled(slot.Properties));
    }
}
