/*
 * Compares the settings of duties with the buildings and skills that they refer to. The first test
 * looks up one duty's setting and matches the names of its places with a list; the second crosses
 * all duties with all skills to find misleading icons. No time is run, as both read just the
 * loaded assets.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DutyPlacesTests
{
    [Theory]
    [InlineData(AssignmentType.Hauling, "")]
    [InlineData(AssignmentType.Crafting, "workshop sail_loft tar_kiln forge")]
    [InlineData(AssignmentType.EelectricityManagement, "town_heart treadwheel generator")]
    [InlineData(AssignmentType.Fishing, "fishing_boat fishing_hut")]
    [InlineData(AssignmentType.Researching, "research_station")]
    [InlineData(AssignmentType.Farming, "field kelp_line")]
    [InlineData(AssignmentType.LandmarkInteraction, "SalvagingBoat")]
    [InlineData(AssignmentType.Medicine, "clinic sick_bay")]
    public void A_duty_tells_where_it_is_worked(AssignmentType type, string buildings)
    {
        using var town = Town.Start(drifters: 0);
        var places = ProjectSettings.Instance.ReturnAssignmentSetting(type)!.UsedInProperties.Select(place => place.AssetName);
        // Both sides are sorted, so order does not count. Removing empty entries turns "" into no
        // places at all instead of one with an empty name.
        Assert.Equal(buildings.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), places.Order());
    }

    [Fact]
    public void No_duty_wears_the_sign_of_a_skill_that_it_has_no_use_for()
    {
        using var town = Town.Start(drifters: 0);
        var sheet = Assets.Get<DrifterAttributes>("attributes");
        // OfType also drops nulls, so a type for which the sheet returns nothing is left out.
        var skills = DrifterAttributes.ReturnAttributeTypes().Select(sheet.ReturnAttribute)
            .OfType<DrifterAttributes.Attribute>().ToList();
        // Each clash becomes a sentence, so a failure names the duty and the skill at fault.
        Assert.Empty(
            from duty in Assets.All<AssignmentSetting>()
            from skill in skills
            where skill.Icon == duty.Sprite && !skill.AffectedAssignments.Contains(duty.Type)
            select $"{duty.Type} has the sign of {skill.Type}");
    }
}
