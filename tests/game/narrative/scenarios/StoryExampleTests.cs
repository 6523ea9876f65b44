/*
 * Cuts the YAML examples out of the story README and gives them to a new town as its content. Each
 * test begins one quest by name, then follows it by the lines spoken and by whether it counts as
 * done, so the quest names and phrases here have to agree with that text.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using WrackleGame;
using static Wrackle.Tests.StoryHands;

namespace Wrackle.Tests;

/// <summary>The examples of content/story/README.md do what they are there for, as they stand.</summary>
public sealed partial class StoryExampleTests
{
    /// <summary>
    /// Group 1 is the block without its fences, group 2 the folder named behind the first key; a
    /// block without that remark is passed over. Singleline lets the lazy part run across lines up
    /// to the next fence.
    /// </summary>
    [GeneratedRegex(@"```yaml\n(\w+: +# (quests|talks)/.*?)```", RegexOptions.Singleline)]
    static partial Regex Example { get; }

    static string Examples => string.Concat(
        from example in Example.Matches(File.ReadAllText(Path.Combine(Content.Folder, "story/README.md")))
        let kind = example.Groups[2].Value == "quests" ? nameof(QuestProperties) : nameof(DialogueTreeProperties)
        select $"{kind} {example.Groups[1]}");

    [Fact]
    public void The_errand_leads_to_its_place_where_somebody_speaks_and_rewards_once()
    {
        using var town = Town.Start(content: Examples, world: "story_world");
        town.EnterRegion(region => region.Type == WorldRegionType.City);
        town.Begin("late_fees");
        Assert.Contains("two books back", town.HearOut());
        town.JumpTo(Find("late_fees")!.GetVariableValue<LandmarkSpawner>(1)!.WorldPosition - new Vector3(90, 0, 0));
        Assert.Contains("Fines are payable", town.HearOut());
        var reward = Assets.Get<Unlockable>("tomato_plant");
        Assert.False(reward.IsUnlocked());

        town.ReportSalvage(GameEventType.AgentActionSalvagedLandmarkItem, "book", 2);
        town.RunUntil(() => town.Box.Text.Contains("returned them"), 5);
        // Saved while the closing line is still on show, so the line must come again after
        // loading.
        town.SaveAndLoad();
        Assert.Contains("returned them", town.HearOut());
        Assert.True(IsDone("late_fees") && reward.IsUnlocked());
    }

    [Fact]
    public void The_lesson_says_what_to_do_until_it_is_done()
    {
        using var town = Town.Start(content: Examples);
        town.Begin("dry_feet");
        town.RunUntil(() => town.Box.Text.Contains("somebody who rows"), 5);
        GameManager.UIManager!.DisplayPanel(PanelID.AssignmentPanel);
        town.RunUntil(() => IsDone("dry_feet"), 5);
    }
}
