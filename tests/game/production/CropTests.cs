using System.Text.RegularExpressions;
using WrackleGame;

namespace Wrackle.Tests;

public class CropTests
{
    const float Day = 600;

    static Buildable Field(Town town) => town.Buildings("field")[0];

    static CropDecorationBehaviour Crop(Town town, int index = 0) =>
        Field(town).Get<DecorationSlots>()!.Decorations[index].Get<CropDecorationBehaviour>()!;

    static ItemToDistribute Water(Town town) => Field(town).Get<ItemDistributer>()!.ItemsToDistribute.Single();

    static Decoration Plant(Town town, string kind, int bed = 0, bool sown = true)
    {
        var crop = Field(town).Get<DecorationSlots>()!.AddDecoration(Assets.Get<DecorationProperties>(kind),
            default, 0, new[] { bed }, sown)!;
        town.Run(0.1f);
        return crop;
    }

    static Town Start(int drifters = 0, string stock = "")
    {
        var town = Town.Start(drifters, stock).Aboard();
        GameManager.Instance!.RunSettings.SetWeatherFlags(WeatherFlags.CropModifiers | WeatherFlags.FieldModifiers);
        town.Place("field", at: (8, 0), finished: true);
        return town;
    }

    static void Ripen(Town town)
    {
        Water(town).IncreaseAvailabe(1000);
        Crop(town).RestoreCrop(Crop(town).WaterRequirement - 0.1f);
        town.RunUntil(() => Crop(town).Progress >= 1, 5);
    }

    [Fact]
    public void A_field_that_was_saved_switched_off_can_still_be_planted()
    {
        using var town = Start();
        Field(town).Deactivate();
        town.SaveAndLoad();
        Assert.Contains(Field(town).Get<DecorationSlots>()!, town.Community.DecorationSlots);
    }

    [Fact]
    public void A_field_says_why_its_harvest_stays_in_the_beds_at_the_production_limit()
    {
        using var town = Start(stock: "potato 2");
        Plant(town, "potato_plant");
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("potato"), 2);
        Ripen(town);
        town.Run(0.5f);

        Assert.Contains(Assets.Get<PlaceableAlertProperties>("limit_reached"), Field(town).Alerts());
    }

    [Fact]
    public void A_garden_is_taken_down_though_the_town_has_its_limit_of_what_is_ripe_there()
    {
        using var town = Start(drifters: 2, stock: "potato 2");
        Plant(town, "potato_plant");
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("potato"), 2);
        Ripen(town);
        Field(town).Salvage();
        town.RunUntil(() => town.Buildings("field").Count, reaches: 0, 200);
        Assert.Equal(5, town.Stock("potato"));
    }

    [Theory]
    [InlineData("relaxed", false)]
    [InlineData("standard", true)]
    public void What_warmth_crops_and_fish_like_is_told_only_where_it_matters(string difficulty, bool isTold)
    {
        using var town = Town.Start();
        town.PlayAs(difficulty);
        string[] texts =
        [
            Assets.Get<BuildableProperties>("fish_farm").GetDescription(),
            Assets.Get<DecorationProperties>("potato_plant").GetDescription(),
            Assets.Get<DecorationProperties>("tomato_plant").GetDescription(),
            .. new[] { "Fish_BroodCycle_Tip", "Fish_GrowthCycle_Tip", "Tutorial_Farming_Keys" }.Select(term => Texts.Get(term)),
        ];
        Assert.All(texts, text => Assert.Equal(isTold, Regex.IsMatch(text, "cool|warm|heat|weather")));
        Assert.All(texts, text => Assert.DoesNotContain("CLIMATE", text));
    }

    static bool LacksWater(Town town)
    {
        return Field(town).Alerts().Contains(Assets.Get<PlaceableAlertProperties>("no_water"));
    }

    static string Look(Town town) => Crop(town).GetInChildren<ModelView>()!.VariantOf("growth");

    [Fact]
    public void A_seed_is_sown_and_watered_and_its_harvest_is_carried_home_before_it_begins_again()
    {
        using var town = Start(drifters: 1, "tomato_seed 1, water 3");
        Plant(town, "tomato_plant", bed: 1, sown: false);
        town.RunUntil(() => Crop(town).WaterAbsorbed > 0);
        Assert.Equal(("seeded", 2, 0), (Look(town), town.Total("water"), town.Stock("tomato_seed")));

        Ripen(town);
        Assert.Equal("ripe", Look(town));
        town.SaveAndLoad();
        town.RunUntil(() => town.Stock("tomato", town.Heart), reaches: 3);
        Assert.Equal(("seeded", 3), (Look(town), town.Total("tomato")));
        Assert.InRange(Crop(town).Progress, 0.0001f, 0.1f);
    }

    [Theory]
    [InlineData(20, 2)]
    [InlineData(12, 2 / 0.6f)]
    public void A_crop_drinks_its_water_and_is_ripe_on_its_day_which_the_cold_puts_off(float temperature, float days)
    {
        using var town = Start();
        Plant(town, "tomato_plant");
        town.SetWeather(new WeatherSample(temperature, 0, 0, 0, 0));
        Water(town).IncreaseAvailabe(1000);
        var time = GameManager.TimeManager!;
        var (began, announced) =
            (time.Days.Count + time.CurrentDay!.NormalizedDayProgress, time.Days.Count + Crop(town).GetRemainingDayCount());

        Assert.True(town.Game.RunUntil(() => Crop(town).Progress >= 1, 4 * Day, 0.25f));
        Assert.Equal(days, time.Days.Count + time.CurrentDay!.NormalizedDayProgress - began, 0.02f);
        Assert.Equal((announced, 3), (time.Days.Count, town.Total("tomato")));
        Assert.Equal(500, Water(town).Available, 3f);
    }

    [Fact]
    public void Only_a_field_with_thirsty_crops_says_that_water_is_missing()
    {
        using var town = Start();
        town.Run(0.2f);
        Assert.Equal("nothing_sown", Field(town).Status!.Name);
        var crop = Plant(town, "potato_plant");
        town.Run(5);
        Assert.Equal("working", Field(town).Status!.Name);
        Assert.Equal((true, 0), (LacksWater(town), Crop(town).WaterAbsorbed));

        crop.Remove(immediately: true);
        town.Run(0.2f);
        Assert.False(LacksWater(town));

        Plant(town, "potato_plant");
        town.SetWeather(new WeatherSample(14, 1, 1, 0, 0));
        town.Run(10);
        Assert.Equal(10 * (6 * 400 - 200) / Day, Water(town).Available, 1f);
        Assert.False(LacksWater(town));
    }

    [Fact]
    public void A_field_that_rests_says_whether_it_waits_for_water_or_for_its_harvest_to_be_fetched()
    {
        using var town = Start(stock: "water 2");
        Plant(town, "potato_plant");
        town.Run(0.2f);
        Assert.Equal("waiting_for_haulers", Field(town).Status!.Name);
        Ripen(town);
        town.Run(0.2f);
        Assert.Equal("goods_going_to_store", Field(town).Status!.Name);
    }

    [Theory]
    [InlineData(101, 1500, 5, 0)]
    [InlineData(100, 1500, 5, 2)]
    [InlineData(100, 1500, 1, 1)]
    [InlineData(100, 0, 5, 0)]
    public void Water_is_ordered_once_at_the_threshold_in_whole_items(int available, int amount, int stock, int ordered)
    {
        using var town = Start();
        Plant(town, "potato_plant");
        Water(town).IncreaseAvailabe(available);
        Water(town).SetRefillThrehold(100);
        Water(town).SetRefillAmount(amount);
        town.Give($"water {stock}");
        town.Run(0.5f);
        Assert.Equal(stock - ordered, town.Stock("water"));

        Field(town).Deactivate();
        town.Run(0.1f);
        Assert.Equal(stock, town.Stock("water"));
    }

    [Fact]
    public void Crops_get_their_water_however_low_the_player_sets_the_sliders()
    {
        using var town = Start(stock: "water 1");
        Plant(town, "potato_plant");
        Water(town).IncreaseAvailabe(1000);
        Selector.Select(Field(town).GetInChildren<SelectionLink>()!);
        town.Run(0.4f);
        foreach (var slider in Scenes.FindFirst<WaterDistributerPanel>()!.GetAllInChildren<Slider>()) slider.NormalizedValue = 0;
        Water(town).DecreaseAvailable(1000);
        town.Run(0.2f);
        Assert.Equal((false, 0), (LacksWater(town), town.Stock("water")));
    }

    [Fact]
    public void A_garden_whose_sliders_are_all_the_way_up_takes_no_more_water_than_it_holds()
    {
        using var town = Start(drifters: 1, stock: "water 9");
        Plant(town, "potato_plant");
        Selector.Select(Field(town).GetInChildren<SelectionLink>()!);
        town.Run(0.4f);
        var sliders = Scenes.FindFirst<WaterDistributerPanel>()!.GetAllInChildren<Slider>();
        foreach (var slider in sliders) slider.NormalizedValue = 1;
        Plant(town, "potato_plant", bed: 1);
        Assert.Equal(4000, Water(town).RefillAmount);
        foreach (var slider in sliders) slider.NormalizedValue = 1;
        Assert.Equal(3000, Water(town).RefillThreshold);
        town.Run(150);
        Assert.Equal((5, false), (town.Total("water"), LacksWater(town)));
        Assert.InRange(Water(town).Available, 3000, 4000);
    }

    [Fact]
    public void Growth_water_and_the_refill_rule_outlast_a_save_with_water_on_its_way()
    {
        using var town = Start(drifters: 1, "water 5");
        Plant(town, "potato_plant");
        Crop(town).RestoreCrop(240);
        town.RunUntil(() => Water(town).Available > 0);
        Water(town).SetRefillAmount(2000);
        Water(town).SetRefillThrehold(1200);
        town.RunUntil(() => town.Drifters[0].Carried() > 0);

        town.SaveAndLoad();
        Assert.Equal((1200, 2000, "sprout"), (Water(town).RefillThreshold, Water(town).RefillAmount, Look(town)));
        Assert.Equal(0.4f, Crop(town).Progress, 0.02f);
        town.Run(30);
        Assert.Equal((2, 3), (town.Total("water"), Numbers.CeilToInt(Water(town).Available / 1000)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ripe_crop_can_be_pulled_up_and_its_seed_and_harvest_come_home(bool whileAHaulerComes)
    {
        using var town = Start(drifters: 1);
        var crop = Plant(town, "herb_bed");
        Ripen(town);
        var harvest = ((CropDecorationProperties)crop.Properties).Yield;
        if (whileAHaulerComes)
            town.RunUntil(() => crop.Inventory.ListItems(SubInventoryType.Export).Exists(item => item.IsReserved));
        crop.Parent.RemoveDecoration(crop);
        town.RunUntil(() => !crop.Exists() && town.Stock("herb_seed") == 1);
        town.Run(20);
        Assert.Equal(harvest.Amount, town.Heart.Inventory.ReturnCount(harvest.ItemProperties, SubInventoryType.Storage));

        Field(town).Salvage();
        town.RunUntil(() => town.Buildings("field").Count, reaches: 0, 300);
    }

    [Fact]
    public void The_open_panel_learns_of_new_crops_and_says_which_is_due_today()
    {
        using var town = Start();
        Selector.Select(Field(town).GetInChildren<SelectionLink>()!);
        town.Run(0.4f);
        Assert.Empty(Scenes.FindAll<CropPanel>());
        string[] Due() => [.. Scenes.FindAll<CropPanelProgressBar>().Select(bar => bar.GetInChildren<Label>()!.Text)];

        Plant(town, "potato_plant", bed: 4).Get<CropDecorationBehaviour>()!.RestoreCrop(590);
        Plant(town, "potato_plant", bed: 0);
        Plant(town, "tomato_plant", bed: 1);
        Assert.Equal(["<1", "3"], Due());
        Assert.Equal(3, Scenes.FindAll<FieldSlot>().Count(bed => bed.Decoration.Exists()));
        Assert.Single(Scenes.FindAll<WaterDistributerPanel>());

        town.Game.Click(Scenes.FindAll<CropPanelTab>().Single(tab => tab.CropProperties.AssetName == "tomato_plant"));
        Assert.Equal(["2"], Due());

        town.Game.Click(Scenes.FindFirst<CropPanel>()!.GetAllInChildren<Button>().Single(button => button.Name == "Guide"));
        Assert.Equal("decoration-tomato_plant", Guides.Guide.SelectedPage!.ID);
    }
}
