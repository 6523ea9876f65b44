using WrackleGame;
using static WrackleGame.DrifterAttributes;

namespace Wrackle.Tests;

public sealed class ExpertiseTests
{
    [Fact]
    public void Hauling_brings_a_level_a_point_and_one_notice_that_leads_to_the_drifter()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6").Aboard();
        var (drifter, sheet) = (town.Drifters[0], town.Drifters[0].Attributes);
        sheet.AddTotalExperience(195, addResearchPoints: false);
        var before = town.Notices().Count;
        town.Place("crate_stack", at: (7, 0));

        town.RunUntil(() => sheet.Level, reaches: 1);

        Assert.Equal((1, 1f, before + 1), (sheet.SpendablePoints, sheet.Experience, town.Notices().Count));
        town.Run(0.2f);
        Scenes.FindFirst<NotificationLog>()!.GetAllInChildren<NotificationLogLine>()
            .Single(line => line.Data == town.Notices()[^1]).OnPointerClick(new(-1, MouseButton.Left));
        Assert.True(Selector.ReturnIsSelected(drifter.SceneObject));
    }

    [Theory]
    [InlineData(199, 0, 199)]
    [InlineData(200, 1, 0)]
    [InlineData(790, 3, 10)]
    [InlineData(1e6f, 120, 0)]
    public void Each_level_is_dearer_and_the_last_ends_the_learning(float experience, int level, float left)
    {
        using var town = Town.Start(drifters: 1);
        var sheet = town.Drifters[0].Attributes;
        var levels = town.Listen(GameEventType.AgentLevelGained);
        sheet.AddTotalExperience(experience, addResearchPoints: false);
        Assert.Equal((level, level, level, left), (sheet.Level, sheet.SpendablePoints, levels.Count, sheet.Experience));
    }

    [Theory]
    [InlineData(0, 1, 0, 1)]
    [InlineData(0, 2.5f, 2, 0.5f)]
    [InlineData(-50, 2.5f, 1, 1)]
    public void The_town_learns_what_its_drifters_learn_by_their_mood(int morale, float pointsWorth, int points, float progress)
    {
        using var town = Town.Start(drifters: 1);
        town.Drifters[0].Morale.SetMorale(morale);
        var before = town.Community.Research.ResearchPoints;
        var point = Assets.Get<ExpertiseProperties>("expertise").ReturnCommunityLevelRequirement(0);
        ExpertiseManager.Instance!.IncreaseExperience(town.Drifters[0], pointsWorth * point);
        Assert.Equal(points, town.Community.Research.ResearchPoints - before);
        Assert.Equal(progress, ExpertiseManager.ResearchPointProgress, 3);
    }

    [Theory]
    [InlineData(4, 0, 1.2f)]
    [InlineData(40, 0, 2)]
    [InlineData(-40, 0, 0.5f)]
    [InlineData(40, 50, 2.4f)]
    public void Points_and_mood_set_the_speed_within_limits(int points, int morale, float factor)
    {
        using var town = Town.Start(drifters: 2);
        var (drifter, other) = (town.Drifters[0].Plain(), town.Drifters[1].Plain());
        drifter.Attributes.SetExpertise(AttributeType.Athletics, points);
        drifter.Morale.SetMorale(morale);
        Assert.Equal(4 * factor, drifter.Navigator.ReturnSpeed(Navigator.TerrainType.Construction), 3);
        Assert.Equal(factor, drifter.DrifterRig.MeshAnimator.Animator.GetFloat("Athletics"), 3);
        Assert.Equal(0, other.Attributes.Athletics);
    }

    [Fact]
    public void Only_bought_points_count_against_the_most_that_can_be_bought()
    {
        using var town = Town.Start(drifters: 0);
        var sheet = town.Join("chef").Attributes;
        Assert.False(sheet.TryLevelAttribute(AttributeType.Cooking));
        sheet.AddLevel(20, addResearchPoints: false, addSpendablePoints: true, sendNotification: false);
        while (sheet.TryLevelAttribute(AttributeType.Cooking)) { }
        Assert.Equal((15, 5), (sheet.ReturnAttributeExpertise(AttributeType.Cooking), sheet.SpendablePoints));
    }
}
