/*
 * Plays the end of the story: the quest leads to an open chart, the town is steered to the haven,
 * and a landfall scene, seven pictures and the main menu follow. SailForTheFarShore brings both
 * tests to the open chart. From there one looks at the chart's warnings, and the other goes
 * through the whole ending and then continues the game from the menu. Scenes change on the way, so
 * what is compared later has to be read beforehand.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public class EndingTests
{
    static int LitHouses => Scenes.FindAll<ModelView>().Count(house => house.VariantOf("windows") == "lit");

    /// <summary>
    /// Null when the scene has no picture, so a click too many shows up as a wrong entry in the
    /// list of captions and not as an exception.
    /// </summary>
    static string? Caption => Scenes.FindFirst<EndingPicture>().OrNull()?.Caption.Term;

    /// <summary>
    /// Puts hat, hair, top and beard into one text, so that two figures in different scenes can be
    /// compared at once.
    /// </summary>
    static string LookOf(ModelView figure) =>
        $"{figure.VariantOf("hat")} {figure.VariantOf("hair")} {figure.VariantOf("top")} {figure.VariantOf("beard")}";

    /// <summary>
    /// The finished shield is in place before the quest starts. The chart opens by itself; only
    /// when the end tile exists and the chart has stopped revealing can a test steer on it.
    /// </summary>
    static Town SailForTheFarShore(out Quest quest)
    {
        var town = Town.Start(drifters: 1, world: "story_world");
        town.Place("ozone_shield", at: (12, 0), finished: true);
        quest = StoryManager.StartQuest(Assets.Get<QuestProperties>("the_occupier"), null)!;
        town.Hear();
        town.RunUntil(() => WorldManager.HasEndTile && town.Chart is { IsOpen: true, IsRevealing: false }, maxSeconds: 30);
        town.Run(8);
        return town;
    }

    [Fact]
    public void On_the_last_leg_the_chart_tells_of_foul_water_and_why_it_stays_open()
    {
        using var town = SailForTheFarShore(out var quest);
        town.Hear();
        town.RunUntil(() => quest.Objectives?.IsStarted == true, maxSeconds: 10);
        var haven = quest.GetVariableValue<LandmarkSpawner>(2)!.WorldPosition;
        // Puts the town 1500 short of the haven along x and turned by 90 degrees, so that steering
        // up takes it towards the haven. There the chart refuses to close.
        town.Chart.Townheart.Teleport(haven - new Vector3(1500, 0, 0), Angles.FromEuler(0, 90, 0));
        town.Steer(1, Key.Up);
        Assert.False(town.Chart.Close());

        town.PointOnChart(100, 0);
        town.Run(1);
        Assert.Contains("Foul water", TooltipPanel.FormatTooltip(TooltipPanel.Provider));
        // A sign that leads back to the town says why it doesn't.
        WorldMapManager.ShowInTown(() => Assert.Fail("The town is out of reach"));
        Assert.Contains("wait here until there is more", Scenes.FindFirst<TooltipButtonTooltip>()!.GetInChildren<Label>()!.Text);
    }

    [Fact]
    public void Entering_the_far_shore_leads_from_the_open_chart_through_seven_pictures_to_the_menu()
    {
        using var town = SailForTheFarShore(out var quest);
        // Of all markers on the chart exactly one must belong to the haven, which the quest keeps
        // in its variable 2.
        Assert.Single(town.Chart.GetAllInChildren<WorldMapLandmarkMarker>(), marker =>
            marker.GetInParents<WorldMapScoutableLandmark>()!.Landmark.Spawner == quest.GetVariableValue<LandmarkSpawner>(2));
        Assert.NotNull(town.Chart.Townheart.GetAllInChildren<ModelView>().Find(view => view.ModelName == "bubble"));

        SailToHaven();
        town.SaveAndLoad();
        town.RunUntil(() => Camera.Main!.GetInParents<Landfall>().Exists(), maxSeconds: 5);
        // Asking for frost during the landfall must have no effect: a second later the weather is
        // still fair.
        town.SetWeather("frost");
        town.Run(1);
        Assert.True(Camera.Main!.GetInParents<Landfall>().Exists());
        Assert.Same(Assets.Get<Weather>("fair"), WeatherManager.Instance!.Weather);
        Assert.Equal(Front.Talk, WrackleInputManager.Front);
        Assert.False(DialoguePanel.Instance!.IsToBeContinued());
        var mate = Community.PlayerCommunity!.Agents[0];
        // Name and look are kept here because the mate's figure belongs to this scene. The look is
        // compared in the picture at the door, the name in the closing texts.
        var (name, matesLook) = (mate.Descriptor.Name, LookOf(mate.DrifterRig.Get<ModelView>()!));
        Assert.Contains("So that's a hill. I thought there'd be a ladder.", town.HearWords());
        town.RunUntil(() => Scenes.Active.Name, reaches: GameEndPanel.EndingScene, maxSeconds: 5);

        List<(string?, int)> seen = [];
        for (var picture = 0; picture < 7; picture++)
        {
            town.Run(12);
            town.Game.Tap(Key.L);
            town.Run(3);
            // Pairs each caption with the number of lit houses: none in the first five pictures, 1
            // at dusk and 40 at night.
            seen.Add((Caption, LitHouses));
            if (Caption == "Ending_Door")
                Assert.Equal(matesLook, LookOf(Scenes.FindFirst<EndingPicture>()!.SceneObject.Find("Mate")!.Get<ModelView>()!));
            town.Game.Click("Continue ›");
        }
        Assert.Equal(
        [
            ("Ending_Quay", 0), ("Ending_Street", 0), ("Ending_Door", 0), ("Ending_Step", 0), ("Ending_Mat", 0),
            ("Ending_Dusk", 1), ("Ending_Night", 40),
        ], seen);
        Assert.Contains(AchievementId.Quest_CompleteTheGame, Session.Profile!.Statistics.Achievements.Unlocked);

        town.Run(2);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text.Contains("on day 1 with 1 aboard"));
        // The label may hold no-break spaces where the name has plain ones, so they are evened out
        // first.
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text.Replace('\u00a0', ' ') == name);
        town.Game.Click("Main menu");
        town.RunUntil(() => Scenes.Active.Name == "_01_MainMenu" && !LoadingScreen.IsLoading, maxSeconds: 10);

        // The story is over, and the town is still there to be played.
        town.Game.Click("Continue");
        town.RunUntil(() => Scenes.Active.Name == "_02_GameWorld" && !LoadingScreen.IsLoading, maxSeconds: 10);
        town.Run(3);
        Assert.Equal(name, Community.PlayerCommunity!.Agents[0].Descriptor.Name);
        Assert.Equal((false, Front.World), (town.Chart.IsOpen, WrackleInputManager.Front));
        // The quest is still running after the ending, so the haven can be sailed to a second time
        // from a chart opened by hand.
        Assert.True(Town.FindQuest("the_occupier")!.Objectives!.IsStarted);

        town.OpenChart();
        SailToHaven();

        void SailToHaven()
        {
            // The quest is looked up at each call, since the one started at the beginning was
            // replaced by the load and by the return from the menu.
            var haven = Town.FindQuest("the_occupier")!.GetVariableValue<LandmarkSpawner>(2)!;
            town.Chart.Townheart.Teleport(haven.WorldPosition - new Vector3(500, 0, 0), Angles.FromEuler(0, 90, 0));
            town.Steer(2, Key.Up);
            Assert.Equal("It's thinning. Somebody tell me what that colour is.", town.Box.Text);
        }
    }
}
