using WrackleGame;

namespace Wrackle.Tests;

public class TechTreeTests
{
    static TechTree Tree => GameSettings.Instance!.TechTree;

    static TechTreeNode Node(string id) => Assets.Get<TechTreeNode>(id);

    [Fact]
    public void What_the_tree_holds_is_locked_until_it_or_something_after_it_is_unlocked()
    {
        using var town = Town.Start(drifters: 0, researched: false);
        var (store, remaining) = (Town.Definition("general_store"), Tree.GetRemainingCost());
        var unlocks = town.Listen(GameEventType.UnlockableUnlocked);
        Assert.Equal((false, true), (store.IsToggleEnabled, Town.Definition("crate_stack").IsToggleEnabled));
        Assert.Equal((true, false), (Node("stores").IsResearchable(), Node("tar_burning").IsResearchable()));

        Assert.True(Tree.UnlockNodeWithUnlockable(Town.Definition("forge"), validateDependencyIntegrity: true));
        Assert.Equal((true, 4, remaining - 2 - 3 - 6), (store.IsToggleEnabled, unlocks.Count, Tree.GetRemainingCost()));
        Assert.False(Node("stores").IsResearchable() || Tree.IsFullyUnlocked());
    }

    [Fact]
    public void Every_node_that_unlocks_something_is_listed_in_the_tree_or_its_buildings_would_be_free()
    {
        using var town = Town.Start(drifters: 0);
        Assert.Empty(Assets.All<TechTreeNode>().Where(node => node.Unlockables.Count > 0).Except(Tree.Nodes));
    }

    [Fact]
    public void A_group_locks_its_members_unlocks_them_together_and_tells_what_it_is()
    {
        using var town = Town.Start(drifters: 0, researched: false);
        var (lamp, group) = (Assets.Get<DecorationProperties>("lamp_post"), Assets.Get<ResearchUnlockableGroup>("town_finery"));
        Assert.False(lamp.IsUnlocked() || Tree.UnlockNodeWithUnlockable(lamp, validateDependencyIntegrity: false));

        lamp.Unlock();
        Assert.False(Node("town_pride").IsUnlocked());
        Node("town_pride").Unlock();
        Assert.True(Assets.Get<DecorationProperties>("rope_rail").IsUnlocked() && Node("town_pride").IsUnlocked());
        Assert.Matches("Finery for a square(?s).*Lamp posts", group.GetTooltip(null!));
    }

    [Fact]
    public void Nobody_is_sent_to_look_for_a_specialist_who_has_died_among_us_and_will_have_no_successor()
    {
        using var town = Town.Start(drifters: 1, researched: false, story: true);
        var doctor = Assets.Get<AgentProfile>("yusuf").GetDescriptor();
        Assert.Equal("A specialist, found at sea or over the wireless: Doctor", Need());
        GameManager.AgentManager!.SpawnStartingAgent(doctor);
        doctor.Agent!.KillAgent();
        town.RunUntil(() => !town.Community.HasActor(doctor), 300);
        town.SaveAndLoad();
        Assert.Equal("Our only specialist for this has died: Doctor", Need());

        static string Need() => Node("doctoring").Requirements.OfType<BackgroundRequirement>().Single().GetText();
    }

    [Theory]
    [InlineData(1, true, false)]
    [InlineData(2, true, true)]
    [InlineData(2, false, false)]
    public void A_skill_is_there_when_any_drifter_with_the_duty_has_the_points(int points, bool hasDuty, bool isMet)
    {
        using var town = Town.Start(drifters: 2, researched: false);
        town.Drifters.ForEach(drifter => drifter.Plain());
        Node("smithing").Unlock();
        town.Drifters[1].Attributes.SetExpertise(DrifterAttributes.AttributeType.Recycling, points);
        if (!hasDuty) town.Drifters[1].SetAssignmentEnabled(AssignmentType.Crafting, false, AssignmentPriority.None);
        Assert.Equal(isMet, Node("glass_blowing").IsResearchable());
    }

    [Fact]
    public void A_refusal_that_speaks_of_a_building_which_nobody_can_build_yet_names_its_research()
    {
        using var town = Town.Start(researched: false);
        var unknown = BuildableSettings.Current.Buildables.Where(static kind => !kind.IsUnlocked()).ToList();
        foreach (var fault in Enum.GetValues<PlacementFault>().Skip(1))
            if (unknown.Exists(kind => Texts.Get($"Placing_{fault}").Contains(kind.Name, StringComparison.OrdinalIgnoreCase)))
                Assert.Contains("First research", BuildableSettings.Current.ReturnResearchAgainst(fault));

        Town.Override(town.Heart.Get<Engine>()!, "_tugCapacity", Engine.TownWeight + 5);
        town.Run(0.1f);
        GameManager.UIManager!.StartBuildableTooltipTimer(
            Town.Definition("crate_stack"), Scenes.FindFirst<Button>()!.SceneObject, delay: false);
        town.Run(0.2f);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText.Contains("pull more. First research Sailcloth"));
    }

    [Fact]
    public void A_specialist_opens_a_node_by_joining_and_a_quest_reveals_one()
    {
        using var town = Town.Start(drifters: 1, researched: false);
        foreach (var before in Node("fine_tuning").Dependencies) before.Unlock();
        Assert.False(Node("fine_tuning").IsResearchable());
        var upgrade = Node("fine_tuning").Unlockables[0];
        Assert.EndsWith("A specialist, found at sea or over the wireless: Engineer",
            Assets.Get<TechTree>("research").DescribeLock(upgrade));
        town.Join("engineer");
        Assert.True(Node("fine_tuning").IsResearchable());

        Assert.Equal("????????", Node("rocketry").GetNameUnknownified("?"));
        Town.CompleteQuest("first_signal");
        Assert.Equal("Rocketry", Node("rocketry").GetNameUnknownified("?"));
    }

    [Theory]
    [InlineData("position: 1 0, unlockables: [school]", "KnowledgeRequirement")]
    [InlineData("position: 1 0, requirements: [KnowledgeRequirement]", "unlocks nothing")]
    [InlineData("position: 0 0, requirements: [KnowledgeRequirement], unlockables: [school]", "stands on")]
    [InlineData("position: 0 1, requirements: [KnowledgeRequirement], unlockables: [school], dependencies: [a]", "to the right")]
    [InlineData("position: 1 0, requirements: [KnowledgeRequirement], unlockables: [forge]", "Several nodes")]
    public void A_tree_that_would_fail_in_silence_is_refused(string node, string fault)
    {
        using var town = Town.Start(drifters: 0);
        var refusal = Assert.ThrowsAny<Exception>(() => Content.LoadText($$"""
            TechTreeNode a: { requirements: [KnowledgeRequirement], unlockables: [forge] }
            TechTreeNode b: { {{node}} }
            TechTree faulty: { nodes: [a, b] }
            """));
        Assert.Contains(fault, refusal.Message);
    }
}
