using WrackleGame;

namespace Wrackle.Tests;

public sealed class AgentPanelTests
{
    static AgentPanel Panel => Scenes.FindFirst<AgentPanel>(includeInactive: true)!;

    [Fact]
    public void The_panel_follows_the_selection_and_spends_the_points_of_whom_it_shows()
    {
        using var town = Town.Start(drifters: 2).Aboard();
        foreach (var drifter in town.Drifters)
        {
            drifter.Attributes.AddLevel(1, addResearchPoints: false, addSpendablePoints: true, sendNotification: false);
            Select(town, drifter);
        }
        Assert.Contains(town.Drifters[1].Name, Texts());
        Assert.True(PortraitGenerator.IsDynamicPortraitDrifterEnabled());

        Panel.GetAllInChildren<Button>().First(button => button.Name == "Raise").Clicked.Raise();

        Assert.Equal([0, 1],
            town.Drifters.Select(
                drifter => drifter.Attributes.ReturnAttributeExpertise(DrifterAttributes.AttributeType.Construction)));
        Assert.DoesNotContain(Panel.GetAllInChildren<Button>(), button => button.Name == "Raise");

        GameManager.UIManager!.ClosePanel(PanelID.AgentPanel);
        town.Run(0.5f);
        Assert.False(
            Selector.ReturnIsSelected(town.Drifters[1].SceneObject) || PortraitGenerator.IsDynamicPortraitDrifterEnabled());
    }

    [Theory]
    [InlineData("classic_world", 12)]
    [InlineData("story_world", 13)]
    public void No_point_is_offered_for_work_that_the_town_will_never_have(string world, int offers)
    {
        using var town = Town.Start(drifters: 1, world: world, researched: false).Aboard();
        var drifter = town.Drifters[0];
        drifter.Attributes.AddLevel(1, addResearchPoints: false, addSpendablePoints: true, sendNotification: false);
        Select(town, drifter);
        Assert.Equal(offers, Panel.GetAllInChildren<Button>().Count(button => button.Name == "Raise"));

        GameManager.UIManager!.DisplayPanel(PanelID.ExpertisePanel, drifter);
        town.Run(0.5f);
        Assert.Equal(offers, Scenes.FindAll<DrifterExpertiseField>().Count(field => field.CanStep(increase: true)));
    }

    [Fact]
    public void The_portrait_is_back_after_a_look_at_the_chart()
    {
        using var town = Town.Start(drifters: 1).Aboard();
        Select(town, town.Drifters[0]);
        town.OpenChart();
        town.CloseChart();
        town.Run(0.5f);
        Assert.Equal(town.Drifters[0].Descriptor, PortraitGenerator.DynamicPortraitDrifter);
    }

    [Fact]
    public void The_pointer_finds_a_drifter_before_the_building_that_it_stands_in()
    {
        using var town = Town.Start(drifters: 3).Aboard();
        foreach (var drifter in town.Drifters)
        {
            var chest = CameraController.MainCamera!.WorldToScreen(drifter.Transform.ToWorld(new(0, 1, 0)));
            Assert.Equal(ObjectType.CommunityMember, GameManager.CursorManager!.FindSelectionLink(new(chest.X, chest.Y))!.Type);
        }
    }

    [Fact]
    public void Every_story_is_told_of_its_drifter_by_name_and_gender()
    {
        using var town = Town.Start(drifters: 1).Aboard();
        var (drifter, all) = (town.Drifters[0], AgentDescriptor.GetProperties());
        Panel.SetTabActive(AgentPanelTab.Story);
        foreach (var background in all.PastBackgrounds.Concat(all.PresentBackgrounds).Concat(all.SpecializedBackgrounds))
        {
            drifter.ForcePastBackground(background);
            Selector.DeselectAll();
            Select(town, drifter);
            var story = Texts().First(text => text.Length > 80);
            Assert.Contains(drifter.Name.Split(' ')[0], story, StringComparison.Ordinal);
            Assert.DoesNotMatch(drifter.Descriptor.Gender == EGender.Male
                ? @"[{%]|\b([Ss]he|her)\b"
                : @"[{%]|\b([Hh]e|him|his)\b", story);
        }
    }

    [Theory]
    [InlineData("Barnacle Bill", true)]
    [InlineData("Big <b> Bill", true)]
    [InlineData("   ", false)]
    public void A_drifter_can_be_renamed_but_never_to_nothing(string typed, bool isTaken)
    {
        using var town = Town.Start(drifters: 1).Aboard();
        Select(town, town.Drifters[0]);
        Panel.PopUpNameChange();
        PopUpDialog.Instance!.AnswerInput(typed, true);
        town.Run(0.5f);
        Assert.Equal(isTaken, town.Drifters[0].Name == Label.AsTyped(typed));
        Assert.Contains(' ', town.Drifters[0].Name.Trim());
        var shown = isTaken ? typed : town.Drifters[0].Name;
        Assert.Contains(Panel.GetAllInChildren<Label>(), label => label.PlainText == shown);
    }

    [Fact]
    public void The_food_page_shows_a_meal_at_once()
    {
        using var town = Town.Start(drifters: 2).Aboard();
        Panel.SetTabActive(AgentPanelTab.Hunger);
        Select(town, town.Drifters[0]);
        town.Drifters[0].Vitals.Hunger.ConsumeItem(new(Town.Kind("chowder")));
        town.Run(0.2f);
        var days = Scenes.FindFirst<DrifterOverviewDiet>()!.GetAllInChildren<InventoryPanelItemSlot>();
        Assert.Equal(Town.Kind("chowder"), days[0].ItemProperties);

        // Its drifter can be gone before the page closes.
        town.Drifters[0].SceneObject.Destroy();
        town.Run(0.5f);
        GameManager.UIManager!.ClosePanel(PanelID.AgentPanel);
        town.Run(0.5f);
        town.Drifters[^1].Vitals.Hunger.ConsumeItem(new(Town.Kind("chowder")));
    }

    [Fact]
    public void Nobody_is_shown_a_house_that_lies_in_the_architects_store()
    {
        using var town = Town.Start(drifters: 1).Aboard();
        var house = town.Place("shelter", at: (8, 0), finished: true);
        new BuildingHands(town).Rearrange(house, to: null);
        Select(town, town.Drifters[0]);
        Assert.False(Panel.GetInChildren<FocusHouseUIInteractable>(includeInactive: true)!.Get<Button>()!.Interactable);
    }

    [Fact]
    public void The_panel_closes_when_its_drifter_dies()
    {
        using var town = Town.Start(drifters: 2).Aboard();
        Select(town, town.Drifters[0]);
        town.Drifters[0].KillAgent();
        town.Run(0.5f);
        Assert.False(Panel.IsOpen() || PortraitGenerator.IsDynamicPortraitDrifterEnabled());
    }

    [Fact]
    public void Names_show_once_above_the_drifters_while_their_key_is_held()
    {
        using var town = Town.Start(drifters: 1).Aboard();
        var key = WrackleInputManager.TryActiveControllerActionKeyCode(CtlmapConsts.Action.Show_Drifter_Names, out var bound)
            ? bound
            : default;
        foreach (var isHeld in new[] { true, false })
        {
            Devices.Post(new KeyEvent(key, isHeld));
            town.Run(0.2f);
            Assert.Equal(isHeld ? [town.Drifters[0].Name] : [],
                town.Drifters[0].GetAllInChildren<Label>().Select(label => label.Text));
        }
    }

    static void Select(Town town, Agent drifter)
    {
        Selector.Select(drifter.SelectionLink);
        town.Run(0.5f);
    }

    static List<string> Texts() => Panel.GetAllInChildren<Label>().ConvertAll(label => label.Text);
}
