using System.Globalization;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MoraleTests
{
    static int Points(Agent drifter, string id) =>
        drifter.Morale.MoraleEffects.Single(effect => effect.Name == id) is var found && found.IsActive()
            ? found.ReturnModifier()
            : 0;

    [Theory]
    [InlineData(-5, 0, 0, 32)]
    [InlineData(33, 1, 33, 65)]
    [InlineData(100, 2, 66, 100)]
    public void Bands_cover_the_whole_range_though_their_widths_fall_short(int morale, int band, int lowest, int highest)
    {
        const string Thirds = "MoraleProperties thirds: { subtractNeed: false, moraleRange: 0 100, " +
            "categories: [{ id: Unhappy }, { id: Neutral }, { id: Happy }, { id: Ecstatic, minimumLevel: 5 }] }";
        using var town = Town.Start(drifters: 1, content: Thirds);
        var scale = Assets.Get<MoraleProperties>("thirds");
        Assert.True(scale.TryReturnCategory(morale, 0, 10, out var category, out var index));
        scale.TryReturnCategoryLimits(0, 10, category, out var limits);
        Assert.Equal((band, lowest, highest), (index, limits.Minimum, limits.Maximum));
    }

    [Fact]
    public void The_tabs_rows_less_the_need_are_the_mood_and_the_band_speeds_up_work()
    {
        using var town = Town.Start(needs: true);
        var drifter = town.Drifters[0];
        GameEvent.Dispatch(GameEventType.NewGameStart);
        drifter.Attributes.AddLevel(2, false, false, false);
        GameManager.UIManager!.DisplayPanel(PanelID.AgentPanel, drifter);
        Scenes.FindFirst<AgentPanel>()!.SetTabActive(AgentPanelTab.Morale);
        town.Run(200);
        var rows = Scenes.FindAll<AgentMoraleModifierEntry>()
            .Select(row => int.Parse(row.GetAllInChildren<Label>()[^1].Text, CultureInfo.InvariantCulture)).ToList();
        Assert.Equal([12, 10, 6, -6], rows);
        Assert.Equal(rows.Sum() - 2, drifter.Morale.CurrentMood);
        var cheerful = drifter.Attributes.ReturnAttributeModifier(DrifterAttributes.AttributeType.Construction);
        drifter.Morale.SetMorale(0);
        Assert.Equal(1.1f, cheerful / drifter.Attributes.ReturnAttributeModifier(DrifterAttributes.AttributeType.Construction),
            3);
    }

    [Fact]
    public void Morale_and_the_time_left_of_a_grief_outlast_loading()
    {
        using var town = Town.Start(needs: true);
        town.Drifters[2].Vitals.KillAgent();
        town.Run(100);
        var morale = town.Drifters[0].Morale.CurrentMoraleFloat;
        town.SaveAndLoad();
        var grief = town.Drifters[0].Morale.MoraleEffects.OfType<DrifterDiedMoraleEffect>().Single();
        Assert.Equal((true, 100), (grief.IsActive(), (int)MathF.Round(grief.CurrentTimer)));
        Assert.Equal(morale, town.Drifters[0].Morale.CurrentMoraleFloat, 0.1f);
    }

    [Theory]
    [InlineData("tomato", 12)]
    [InlineData("chowder", 8)]
    [InlineData("tinned_food", 2)]
    [InlineData("kelp_crisps", -5)]
    public void A_meal_counts_until_one_is_missed_and_loading_doesnt_bring_it_back(string food, int points)
    {
        using var town = Town.Start(drifters: 1, needs: true);
        town.Drifters[0].Vitals.Hunger.Diet.SetFavourite(Town.Kind("tomato"));
        town.Drifters[0].Vitals.ConsumeItem(new(Town.Kind(food)));
        Assert.Equal(points, AfterLoading());
        AgentEvent.Dispatch(GameEventType.AgentAteNoFood, town.Drifters[0]);
        Assert.Equal(0, AfterLoading());

        int AfterLoading()
        {
            town.SaveAndLoad();
            return Points(town.Drifters[0], "good_meal") + Points(town.Drifters[0], "poor_meal");
        }
    }

    [Fact]
    public void Bilge_breath_troubles_all_until_the_patient_lies_in_the_sick_bay()
    {
        using var town = Town.Start(drifters: 2, stock: "tonic 1", needs: true);
        town.Drifters[0].Vitals.Pollution.AssignDisease(Assets.Get<Disease>("bilge_breath"));
        town.RunUntil(() => Points(town.Drifters[1], "foul_air") == -4, 1);
        var pod = town.Place("sick_bay", at: (7, 0), finished: true).Get<MedPod>()!;
        town.RunUntil(() => Points(town.Drifters[1], "foul_air") == 0);
        Assert.Equal(town.Drifters[0], pod.OccupyingPatient);
    }
}
