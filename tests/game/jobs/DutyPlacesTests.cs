using System.Reflection;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DutyPlacesTests
{
    // Everybody hauls and builds everywhere.
    const AssignmentType Anywhere = AssignmentType.Hauling | AssignmentType.Constructing;

    const BindingFlags Fields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [Fact]
    public void A_duty_names_the_buildings_whose_work_asks_for_it()
    {
        using var town = Town.Start(drifters: 0);
        var duties = Assets.All<AssignmentSetting>().Where(duty => duty.Type != 0 && (duty.Type & Anywhere) == 0).ToList();
        List<string> faults = [];
        foreach (var building in BuildableSettings.Current.Buildables)
        {
            var asked = AssignmentType.None;
            foreach (var component in building.Prefab.SceneObject.Components) asked |= Duties(component);
            foreach (var duty in duties.Where(duty => asked.HasFlag(duty.Type) && !duty.UsedInProperties.Contains(building)))
                faults.Add($"{building.AssetName}: {duty.Type}");
        }
        Assert.True(faults.Count == 0, "Missing in usedInProperties of content/jobs/duties.yaml: " + string.Join(", ", faults));
    }

    /// <summary>Of all jobs that a component, or a definition that it holds, can queue.</summary>
    static AssignmentType Duties(object holder)
    {
        var all = AssignmentType.None;
        for (var type = holder.GetType(); type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(Fields))
                if (field.IsDefined(typeof(AuthoredAttribute)))
                    all |= field.GetValue(holder) switch
                    {
                        AssignmentType own => own,
                        ProjectProperties project => project.AssignmentType,
                        ProductionProperties production => Duties(production),
                        _ => AssignmentType.None,
                    };
        return all;
    }
}
