using WrackleGame;

namespace Wrackle.Tests;

public sealed class DutyPlacesTests
{
    [Theory]
    [InlineData(AssignmentType.Hauling, "")]
    [InlineData(AssignmentType.Crafting, "workshop sail_loft tar_kiln forge")]
    [InlineData(AssignmentType.EelectricityManagement, "treadwheel generator")]
    [InlineData(AssignmentType.Fishing, "fishing_boat fishing_hut")]
    [InlineData(AssignmentType.Researching, "research_station")]
    [InlineData(AssignmentType.Farming, "field kelp_line")]
    [InlineData(AssignmentType.LandmarkInteraction, "SalvagingBoat")]
    [InlineData(AssignmentType.Medicine, "clinic sick_bay")]
    public void A_duty_tells_where_it_is_worked(AssignmentType type, string buildings)
    {
        using var town = Town.Start(drifters: 0);
        var places = ProjectSettings.Instance.ReturnAssignmentSetting(type)!.UsedInProperties.Select(place => place.AssetName);
        Assert.Equal(buildings.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), places.Order());
    }
}
