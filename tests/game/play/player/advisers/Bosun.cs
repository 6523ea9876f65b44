/*
 * Ranks each drifter's enabled duties by a watch number, taken from their place in the town's
 * list, so that the watches put different work first.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Hands out the duties.</summary>
sealed class Bosun : Adviser
{
    const int CrewForEachCook = 4;

    /// <summary>With less, the town can't get to a castaway in a night.</summary>
    const float ShortRange = 800;

    public static void AssignDuties()
    {
        foreach (var (index, drifter) in Town.Agents.Index())
            foreach (var duty in drifter.Assignments)
            {
                // Six people get watches 0, 1, 2, 3, 0, 1, which makes two cooks; below four
                // people, watch 3 is empty.
                var priority = PriorityOf(duty.Type, index % CrewForEachCook);
                if (duty.Enabled && duty.Priority != priority) drifter.SetAssignmentPriority(duty, priority);
            }
    }

    /// <summary>
    /// The first match wins, so watch 3's short-range case must stay above the one that ranks the
    /// same duty lowest.
    /// </summary>
    static AssignmentPriority PriorityOf(AssignmentType duty, int watch) => duty switch
    {
        AssignmentType.Medicine => AssignmentPriority.Highest,
        AssignmentType.Cooking or AssignmentType.LiquidHandling when watch == 0 => AssignmentPriority.Highest,
        AssignmentType.LandmarkInteraction when watch == 1 => AssignmentPriority.Highest,
        AssignmentType.Fishing when watch == 2 => AssignmentPriority.Highest,
        AssignmentType.EelectricityManagement when watch == 3 && Engine.ReturnRange() < ShortRange => AssignmentPriority.Highest,
        // For whoever has nothing else to do.
        AssignmentType.EelectricityManagement or AssignmentType.Studying => AssignmentPriority.Lowest,
        _ => AssignmentPriority.Default,
    };
}
