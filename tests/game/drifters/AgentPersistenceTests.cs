/*
 * Checks what a drifter keeps when a town is saved and loaded. Each test starts a town of its own,
 * changes its drifters or their saved records, and compares what comes back with values noted
 * earlier. The first and the last go only through the town's own save and load, while the middle
 * two also take the world's persistent data in hand and look into the records or spoil them.
 * Describe reduces a drifter to one string, so that a whole crew can be compared at once.
 */
using WrackleGame;
using static WrackleGame.DrifterAttributes;

namespace Wrackle.Tests;

public sealed class AgentPersistenceTests
{
    [Fact]
    public void A_new_crew_swims_home_and_is_the_same_after_loading()
    {
        using var town = Town.Start().Aboard();
        var first = town.Drifters[0];
        first.SetName("Old Salt");
        first.Attributes.AddTotalExperience(500, addResearchPoints: false);
        first.Attributes.TryLevelAttribute(AttributeType.Cooking);
        first.TryUpdateAssignmentPriority(AssignmentType.Fishing, AssignmentPriority.Highest);
        // The strings are made before the load, so nothing that happens to the agents afterwards
        // can alter them.
        var before = town.Drifters.ConvertAll(Describe);

        town.SaveAndLoad();
        town.Run(1);

        // Three different descriptions make sure that the comparison below would notice drifters
        // who had swapped their records.
        Assert.Equal(3, before.Distinct().Count());
        Assert.Equal(before, town.Drifters.ConvertAll(Describe));
        Assert.All(town.Drifters, drifter => Assert.True(drifter.IsAtHome()));
    }

    [Fact]
    public void A_save_keeps_the_duties_of_its_moment_and_who_has_none_stays_idle()
    {
        using var town = Town.Start(drifters: 1);
        var drifter = town.Drifters[0];
        Assert.True(GameManager.PersistenceManager!.TryGetWorldPersistentData(out var world));
        foreach (var duty in drifter.Assignments) drifter.SetAssignmentPriority(duty, AssignmentPriority.None);
        var saved = world.Communities.Single(community => community.Agents is not null).Agents![0].Assignments!;
        // The drifter's duties are all None by now, but the record still holds those of the moment
        // at which it was taken.
        Assert.DoesNotContain(saved, duty => duty.Priority == AssignmentPriority.None);
        world.Serialize();

        town.SaveAndLoad();
        Assert.All(town.Drifters[0].Assignments, duty => Assert.Equal(AssignmentPriority.None, duty.Priority));
    }

    [Fact]
    public void A_voice_or_a_look_that_the_game_has_lost_is_drawn_anew_and_a_lost_past_stays_lost()
    {
        using var town = Town.Start(drifters: 1);
        Assert.True(GameManager.PersistenceManager!.TryGetWorldPersistentData(out var world));
        var record = town.Drifters[0].Descriptor.GetPersistentData();
        // No asset answers to this number, so each of the three fields fails to resolve and logs
        // one entry, three in all.
        foreach (var field in new[] { "_voicePackID", "_lookPropertiesID", "_pastBackgroundID" })
            Town.Override(record, field, 9999);

        var restored = (AgentDescriptor)record.Restore()!;
        world.Serialize();

        Assert.Equal(3, town.TakeLog().Count(entry => entry.Message.StartsWith("Could not restore", StringComparison.Ordinal)));
        Assert.InRange(restored.Properties.ReturnVoicePackIndex(restored), 0, 2);
        Assert.Equal(restored.Gender, restored.LookProperties.RigPrefab.Gender);
        Assert.Null(restored.PastBackground);
    }

    [Fact]
    public void The_dead_keep_their_ids_through_a_save()
    {
        using var town = Town.Start(drifters: 2).Aboard();
        var dead = town.Drifters[0];
        dead.KillAgent();
        town.SaveAndLoad();
        Assert.True(ActorDescriptor.TryGet<AgentDescriptor>(out var remembered, 1));
        Assert.Equal((dead.Name, false), (remembered.Name, remembered.Agent.Exists()));
        // The two starters hold the ids 1 and 2. The newcomer gets 3, although only one of them
        // still lives.
        Assert.Equal(3, town.Join().Descriptor.UniqueID);
    }

    /// <summary>
    /// Only what goes into this string is compared. The priorities are joined in the order of the
    /// assignments, so a changed order shows as well.
    /// </summary>
    static string Describe(Agent drifter)
    {
        var (who, sheet) = (drifter.Descriptor, drifter.Attributes);
        return string.Join(' ', who.UniqueID, who.Name, who.Gender, who.VoicePack, who.PastBackground, who.PresentBackground,
            sheet.Level, sheet.Experience, sheet.SpendablePoints, sheet.Cooking,
            string.Concat(drifter.Assignments.Select(duty => duty.Priority)),
            drifter.DrifterRig.Look());
    }
}
