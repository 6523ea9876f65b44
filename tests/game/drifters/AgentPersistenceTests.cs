using WrackleGame;
using static WrackleGame.DrifterAttributes;

namespace Wrackle.Tests;

public sealed class AgentPersistenceTests
{
    [Fact]
    public void A_new_crew_swims_home_and_is_the_same_after_loading()
    {
        using var town = Town.Start();
        town.RunUntil(() => town.Drifters.TrueForAll(IsAtHome));
        var first = town.Drifters[0];
        first.SetName("Old Salt");
        first.Attributes.AddTotalExperience(500, addResearchPoints: false);
        first.Attributes.TryLevelAttribute(AttributeType.Cooking);
        first.TryUpdateAssignmentPriority(AssignmentType.Fishing, AssignmentPriority.Highest);
        var before = town.Drifters.ConvertAll(Describe);

        town.SaveAndLoad();
        town.Run(1);

        Assert.Equal(3, before.Distinct().Count());
        Assert.Equal(before, town.Drifters.ConvertAll(Describe));
        Assert.All(town.Drifters, drifter => Assert.True(IsAtHome(drifter)));
    }

    static bool IsAtHome(Agent drifter) => drifter is { IsInWater: false, Assignment: null };

    static string Describe(Agent drifter)
    {
        var (who, sheet) = (drifter.Descriptor, drifter.Attributes);
        return string.Join(' ', who.UniqueID, who.Name, who.Gender, who.VoicePack, who.PastBackground, who.PresentBackground,
            sheet.Level, sheet.Experience, sheet.SpendablePoints, sheet.Cooking,
            string.Concat(drifter.Assignments.Select(duty => duty.Priority)),
            string.Concat(DrifterLookSlots.Parts.Select(slot => drifter.DrifterRig[slot])),
            string.Concat(DrifterLookSlots.Colors.Select(slot => drifter.DrifterRig[slot])));
    }
}
