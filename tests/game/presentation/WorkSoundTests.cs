using WrackleGame;

namespace Wrackle.Tests;

public sealed class WorkSoundTests
{
    static bool Plays(string sound) => Sounds.Playing.Any(instance => instance.Event.Name == sound);

    [Fact]
    public void Every_recipe_that_is_worked_by_hand_has_a_clip_that_can_be_heard()
    {
        using var town = Town.Start(drifters: 0);
        var table = Assets.Get<AnimatorTable>("drifter");
        var activities = Assets.All<ProductionProperties>().Where(production => production.ProductionProject is not null)
            .SelectMany(production => production.Recipes).Select(recipe => recipe.Activity).Distinct().ToList();

        Assert.NotEmpty(activities);
        Assert.All(activities, activity => Assert.Contains(
            table.Choose(new Dictionary<string, float> { ["Activity"] = (int)activity })!.Clip!.Markers,
            marker => marker.Asset is SoundEvent or AnimationEventHelperProperties { AudioProperties: not null }));
    }

    [Fact]
    public void Fish_pens_are_heard_once_a_fish_lives_in_them()
    {
        using var town = Town.Start(drifters: 1);
        town.Place("fish_farm", at: (9, 0), finished: true).Get<AquaFarm>()!.AddBroodFish();
        town.Run(2);
        Assert.False(Plays("pens_loop"));

        town.Give("herring 1");
        town.RunUntil(() => Plays("pens_loop"));
    }

    [Fact]
    public void A_boat_is_heard_only_while_it_is_under_way()
    {
        using var town = Town.Start(drifters: 1);
        town.Boat();
        town.Run(2);
        Assert.False(Plays("boat_loop"));

        town.Float("driftwood 1", (0, 70));
        town.Mark((0, 70), "boat_marker");
        town.RunUntil(() => Plays("boat_loop"));
        town.RunUntil(() => town.Stock("driftwood", town.Heart), reaches: 1);

        Assert.False(Plays("boat_loop"));
    }
}
