using WrackleGame;
using static WrackleGame.FishFarmHatcherySlot;

namespace Wrackle.Tests;

public class FishFarmTests
{
    static AquaFarm Farm(Town town) => town.Buildings("fish_farm")[0].Get<AquaFarm>()!;

    static FishProperties Kind(string id) => Assets.Get<FishProperties>(id);

    /// <summary>Herring that spawn after 40 seconds, and whose young are grown in 20.</summary>
    static Town Start(string stock, int drifters = 1)
    {
        var town = Town.Start(drifters, stock).Aboard();
        Town.Override(Kind("pen_herring"), "_feedRequirementBrooding", 10f);
        Town.Override(Kind("pen_herring"), "_feedRequirementGrowing", 5f);
        town.Place("fish_farm", at: (9, 0), finished: true);
        return town;
    }

    [Fact]
    public void A_broodfish_is_brought_and_fed_and_its_young_grow_up_and_are_carried_home_also_across_saves()
    {
        using var town = Start("herring 1, fish_feed 1");
        Farm(town).AddBroodFish();
        town.RunUntil(() => town.Drifters[0].Carried() > 0);
        town.SaveAndLoad();
        town.RunUntil(() => Farm(town).Broodstock[0].Consumed > 0);
        var began = Clock.Now;
        town.RunUntil(() => Farm(town).Fishes.Count > 0);
        Assert.Equal(40, Clock.Now - began, 1f);
        town.Run(10);

        town.SaveAndLoad();
        Assert.Equal([0.5f, 0.5f], Farm(town).Fishes.Select(fish => MathF.Round(fish.Progress, 1)));
        town.RunUntil(() => town.Stock("herring", town.Heart), reaches: 2, 40);
        Assert.DoesNotContain(Farm(town).Fishes, fish => fish.IsGrown);
        Assert.Equal(3, town.Total("herring"));
    }

    [Fact]
    public void Pens_full_of_fish_can_be_taken_down()
    {
        using var town = Start("herring 2, fish_feed 1", drifters: 4);
        Farm(town).AddBroodFish();
        town.RunUntil(() => Farm(town).Fishes.Exists(fish => fish.IsGrown));
        Farm(town).AddBroodFish();
        town.Run(0.2f);
        Farm(town).Buildable.Salvage();
        town.RunUntil(() => town.Buildings("fish_farm").Count, reaches: 0, 290);
        Assert.Equal(3, town.Stock("herring"));
    }

    [Fact]
    public void Fish_go_on_eating_when_the_salvage_of_their_pens_is_called_off()
    {
        using var town = Start("herring 1, fish_feed 1");
        Farm(town).AddBroodFish();
        town.RunUntil(() => Farm(town).Broodstock[0].Consumed > 0);
        Farm(town).Buildable.Salvage();
        town.Run(0.5f);
        Farm(town).Buildable.CancelDeconstruction();
        var eaten = Farm(town).Broodstock[0].Consumed;
        town.RunUntil(() => Farm(town).Broodstock[0].Consumed > eaten + 1, 60);
    }

    [Fact]
    public void Pens_are_not_taken_down_while_a_harvest_lies_in_them()
    {
        using var town = Start("", drifters: 0);
        var pens = Farm(town).Buildable;
        pens.Inventory.AddItem(new(Town.Kind("herring")), SubInventoryType.Export);
        pens.Salvage();
        town.Run(1);
        Assert.Equal(BuildPhase.SalvageShutdown, pens.BuildPhase);
    }

    [Fact]
    public void The_hatchery_shows_what_each_broodfish_waits_for()
    {
        using var town = Start("");
        Selector.Select(Farm(town).GetInChildren<SelectionLink>()!);
        town.Run(0.4f);
        State First() => Scenes.FindAll<FishFarmHatcherySlot>()[0].EvaluateState();
        Assert.Equal((10, State.Empty), (Scenes.FindAll<FishFarmHatcherySlot>().Count, First()));

        town.Game.Click(Scenes.FindAll<Button>().Single(button => button.Name == "More"));
        town.Run(1);
        Assert.Equal(State.ReserveItem, First());
        town.Give("herring 1");
        town.RunUntil(() => First(), reaches: State.ImportItem, 1);
        Assert.Equal("waiting_for_haulers", Farm(town).Buildable.Status!.Name);
        town.RunUntil(() => First(), reaches: State.Hungry);
        town.Give("fish_feed 1");
        town.RunUntil(() => First(), reaches: State.Active);

        for (var i = 1; i < 10; i++) Assert.True(Farm(town).AddBroodFish());
        Assert.False(Farm(town).AddBroodFish());
    }

    [Fact]
    public void A_broodfish_whose_haul_was_called_off_asks_again()
    {
        using var town = Start("herring 1");
        Farm(town).AddBroodFish();
        town.RunUntil(() => town.Drifters[0].Carried() > 0);
        Farm(town).Buildable.Deactivate();
        town.RunUntil(() => town.Stock("herring"), reaches: 1);
        Farm(town).Buildable.Activate();
        town.RunUntil(() => !Farm(town).Broodstock[0].IsWatingForBroodItem());
    }

    [Theory]
    [InlineData(10)]
    [InlineData(ResourceManager.NoLimit)]
    public void A_broodfish_of_another_kind_that_a_limit_holds_back_resumes_when_it_is_raised_after_loading(int limit)
    {
        using var town = Start("bream 3, fish_feed 1");
        Farm(town).SetActiveFishProperties(Kind("pen_bream"));
        Farm(town).AddBroodFish();
        Farm(town).SetActiveFishProperties(Kind("pen_herring"));
        Farm(town).RemoveBroodFish();
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("bream"), 1);
        town.SaveAndLoad();
        town.RunUntil(() => !Farm(town).Broodstock.Single().IsWatingForBroodItem());
        town.SaveAndLoad();
        town.Run(30);
        Assert.Equal(0, Farm(town).Broodstock[0].Consumed);
        Assert.True(SaysLimit());

        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("bream"), limit);
        town.RunUntil(() => Farm(town).Broodstock[0].Consumed > 0);
        Assert.False(SaysLimit());

        bool SaysLimit()
        {
            return Farm(town).Alerts().Contains(BuildableSettings.Current.ErrorProductionLimitReachedProperties);
        }
    }
}
