using WrackleGame;
using Stage = WrackleGame.QueuedRecipe.Stage;

namespace Wrackle.Tests;

public class FarmProducerTests
{
    [Fact]
    public void Four_slots_ripen_side_by_side_and_are_filled_again_with_what_is_chosen_then()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 30");
        var kiln = Quick(town, "tar_kiln");
        var model = kiln.Buildable.SpawnedVisual.Get<ModelView>()!;
        town.RunUntil(() => kiln.QueuedRecipes.Count(slot => slot.RecipeStage == Stage.Producing) == 4);
        Assert.Equal("working", model.VariantOf("slot_4"));

        kiln.Select("sweat_tar");
        town.RunUntil(() => town.Stock("charcoal", town.Heart) == 12 && town.Total("tar") == 2, 250);
        town.RunUntil(() => kiln.Alerts().Contains(BuildableSettings.Current.ErrorItemsMissingProperties));
        Assert.Equal("empty", model.VariantOf("slot_4"));
    }

    [Fact]
    public void Kelp_past_its_limit_waits_on_the_line_until_mussels_are_to_grow_there()
    {
        using var town = Town.Start(drifters: 1, stock: "kelp 16");
        var line = Quick(town, "kelp_line");
        town.RunUntil(() => line.QueuedRecipes.TrueForAll(slot => slot.RecipeStage == Stage.WaitingToExportItems));
        town.Run(30);
        Assert.Equal(16, town.Stock("kelp", town.Heart));

        line.Select("grow_mussels");
        town.RunUntil(() => town.Stock("kelp", town.Heart) == 24 && town.Stock("mussels", town.Heart) > 0, 250);
    }

    [Fact]
    public void Murky_water_past_its_limit_waits_in_the_nets()
    {
        using var town = Town.Start(drifters: 1);
        var (nets, murky) = (town.Place("dew_catcher", at: (7, 0), finished: true), Town.Kind("murky_water"));
        GameManager.ResourceManager!.AddResourceLimit(murky);
        GameManager.ResourceManager.UpdateResourceLimit(murky, 0);
        nets.Inventory.ExportItem(new(murky));
        town.Run(60);
        Assert.Equal(1, town.Stock("murky_water", nets));
    }

    [Fact]
    public void Dew_that_still_drips_into_the_nets_keeps_no_boiler_from_its_work()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 20");
        for (var i = 0; i < 8; i++) town.Place("dew_catcher", at: (-12 - 5 * i, -12), finished: true);
        town.RunUntil(() => ResourceManager.CountToCome(Town.Kind("water")) == 32);
        town.Producer("salt_boiler").KeepMaking("boil_water");
        town.RunUntil(() => town.Stock("water") >= 4);
    }

    [Fact]
    public void Bottles_fill_and_kelp_curls_with_the_batch_also_after_loading()
    {
        using var town = Town.Start(drifters: 1, stock: "kelp 2");
        town.Producer("dew_catcher");
        var rack = town.Place("curing_rack", at: (-8, 0), finished: true).Get<Producer>()!;
        rack.Select("dry_kelp");
        town.RunUntil(() => rack.IsProducing);
        var (newCurl, newFill) = Look();
        town.Run(150);
        var (curl, fill) = Look();
        town.SaveAndLoad();
        town.Run(0.1f);
        var (curlAfterwards, fillAfterwards) = Look();
        Assert.True(curl > newCurl + 0.2f && fill > newFill + 0.1f);
        Assert.Equal(curl, curlAfterwards, 0.02f);
        Assert.Equal(fill, fillAfterwards, 0.02f);

        static (float Curl, float Fill) Look() => (Scenes.FindFirst<RecipeAnimationVisual>()!.Get<Animator>()!.NormalizedTime,
            Scenes.FindFirst<RecipeShaderVisual>()!.Get<MeshRenderer>()!.Values.GetFloat("fill"));
    }

    [Fact]
    public void A_kiln_smokes_only_while_it_is_switched_on_also_after_loading()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 21");
        var kiln = town.Producer("tar_kiln");
        town.RunUntil(() => kiln.IsProducing);
        town.RunUntil(Smokes);

        kiln.Buildable.Deactivate();
        town.Run(1);
        Assert.False(Smokes());
        town.SaveAndLoad();
        town.Run(1);
        Assert.False(Smokes());

        town.Buildings("tar_kiln")[0].Activate();
        town.RunUntil(Smokes, 2);

        bool Smokes() => town.Buildings("tar_kiln")[0].GetAllInChildren<Particles>().Exists(smoke => smoke.IsEmitting);
    }

    [Theory]
    [InlineData("tar_kiln", 0)]
    [InlineData("workshop", 0)]
    [InlineData("tar_kiln", 18)]
    [InlineData("workshop", 8)]
    public void What_a_building_has_not_fetched_is_free_for_others_while_it_is_switched_off(string building, float seconds)
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 27");
        // That a salvager should bring no more of it doesn't keep it here.
        GameManager.ResourceManager!.AddResourceLimit(Town.Kind("driftwood"));
        GameManager.ResourceManager.UpdateResourceLimit(Town.Kind("driftwood"), 10);
        var producer = town.Producer(building);
        if (!producer.IsFarm) producer.Order("saw_planks", 3);
        town.RunUntil(() => town.Stock("driftwood") < 27);
        town.Run(seconds);
        var loaded = producer.QueuedRecipes.Where(batch => batch.IsSupplied).Sum(batch => batch.RecipeItems.Count);
        producer.Buildable.Deactivate();
        town.Run(60);
        Assert.Equal((27 - loaded, loaded), (town.Stock("driftwood"), town.Stock("driftwood", producer.Buildable)));

        producer.Buildable.Activate();
        town.RunUntil(() => producer.IsProducing);
    }

    [Theory]
    [InlineData("dew_catcher", 0.3f, 0, 1)]
    [InlineData("dew_catcher", 1, 1, 2.4f)]
    [InlineData("curing_rack", 0.8f, 0.6f, 0.3f)]
    [InlineData("curing_rack", 1, 1, 0)]
    public void The_weather_sets_the_pace(string building, float cloud, float rain, float pace)
    {
        using var town = Town.Start(drifters: 1, stock: "herring 1, salt 1");
        var farm = town.Producer(building);
        town.SetWeather(new WeatherSample(15, cloud, rain, 0, 0.3f));
        town.RunUntil(() => farm.IsProducing);
        town.Run(10);
        Assert.Equal(10 * pace, farm.QueuedRecipes[0].Progress, 0.3f);
    }

    [Fact]
    public void Dew_that_gathered_in_foul_air_stays_murky_through_a_save()
    {
        using var town = Town.Start(drifters: 0);
        var dew = Assets.Get<ProductionRecipeProperties>("catch_dew");
        Town.Override(dew, "_pollutionEffects", new PollutionLevelValue[] { new(PollutionLevels.None, 1) });
        var nets = Quick(town, "dew_catcher");
        town.RunUntil(() => nets.ReturnProgressNormalized() > 0.6f);

        town.SaveAndLoad();
        Town.Override(dew, "_pollutionEffects", new PollutionLevelValue[] { new(PollutionLevels.High, 1) });
        town.Run(30);
        Assert.Equal((4, 0), (town.Total("murky_water"), town.Total("water")));
    }

    [Theory]
    [InlineData("tar_kiln", "charcoal")]
    [InlineData("fish_farm", "herring")]
    public void A_farm_whose_goods_are_at_their_limit_can_be_taken_down(string building, string product)
    {
        using var town = Town.Start(drifters: 2);
        var farm = town.Beside(building);
        farm.Get<AquaFarm>()?.AddBroodFish();
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind(product), 0);
        farm.Inventory.ExportItem(new(Town.Kind(product)));
        town.Run(1);
        farm.Salvage();
        town.RunUntil(() => !farm.Exists(), 400);
        Assert.Equal(1, town.Stock(product, town.Heart));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_farm_whose_salvage_is_called_off_has_four_slots_and_keeps_its_harvest(bool isSavedMeanwhile)
    {
        using var town = Town.Start(drifters: 0);
        var line = Quick(town, "kelp_line");
        town.RunUntil(() => town.Total("kelp") >= 12);
        line.Buildable.Inventory.RemoveItem(Town.Kind("kelp"), SubInventoryType.Export);
        town.Run(1);
        line.Buildable.Salvage();
        Assert.Equal(3, line.QueuedRecipes.Count);
        if (isSavedMeanwhile) town.SaveAndLoad();

        line = town.Buildings("kelp_line")[0].Get<Producer>()!;
        line.Buildable.CancelDeconstruction();
        town.Run(1);
        Assert.Equal(4, line.QueuedRecipes.Count);
        Assert.Equal(3, line.QueuedRecipes.Count(slot => slot.RecipeStage == Stage.WaitingToExportItems));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_kiln_whose_salvage_is_called_off_makes_what_was_chosen_and_stays_switched_off(bool isSavedMeanwhile)
    {
        using var town = Town.Start(drifters: 0);
        var kiln = town.Producer("tar_kiln");
        kiln.SetSelectedRecipe(1);
        kiln.Buildable.Deactivate();
        kiln.Buildable.Salvage();
        if (isSavedMeanwhile) town.SaveAndLoad();

        kiln = town.Buildings("tar_kiln")[0].Get<Producer>()!;
        kiln.Buildable.CancelDeconstruction();
        town.Run(1);
        Assert.Equal((1, false, false), (kiln.SelectedRecipeIndex, kiln.Buildable.IsActive, kiln.IsEnabled()));
    }

    [Fact]
    public void The_card_of_a_farm_that_starts_by_itself_names_all_that_it_will_take()
    {
        using var town = Town.Start(drifters: 0);
        foreach (var building in BuildableSettings.Current.Buildables)
        {
            if (building.Prefab.Get<Producer>()?.Properties is not { AutomaticallyStart: true } farm) continue;
            Assert.All(farm.Recipes[0].GetBalancing().RequiredItems, needed => Assert.Contains(
                needed.ItemProperties.LocalizedName, building.GetDescription(), StringComparison.OrdinalIgnoreCase));
        }
    }

    static Producer Quick(Town town, string building)
    {
        foreach (var recipe in Assets.Get<ProductionProperties>(building).Recipes) Town.Override(recipe, "_productionTime", 60f);
        return town.Producer(building);
    }
}
