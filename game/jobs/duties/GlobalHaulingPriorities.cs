/*
 * Turns a drifter's list of duties into one weight for each kind of building to be emptied,
 * raising each to at least the hauling weight.
 */
namespace WrackleGame;

/// <summary>How much one drifter cares to empty the buildings of each kind of work: never less than it cares to haul.</summary>
public sealed class GlobalHaulingPriorities
{
    public int Constructing { get; set; }
    public int Cooking { get; set; }
    public int Crafting { get; set; }
    public int Hauling { get; set; }
    public int Farming { get; set; }
    public int AnimalHandling { get; set; }

    public void Update(IReadOnlyList<Assignment> assignments)
    {
        // Must come first, since the lines below use the new Hauling as their floor. With Hauling
        // at 2000100 and Cooking switched off, thus 0, Cooking becomes 2000100.
        Hauling = WeightOf(AssignmentType.Hauling, Hauling);
        Constructing = Math.Max(Hauling, WeightOf(AssignmentType.Constructing, Constructing));
        Cooking = Math.Max(Hauling, WeightOf(AssignmentType.Cooking, Cooking));
        Crafting = Math.Max(Hauling, WeightOf(AssignmentType.Crafting, Crafting));
        Farming = Math.Max(Hauling, WeightOf(AssignmentType.Farming, Farming));
        AnimalHandling = Math.Max(Hauling, WeightOf(AssignmentType.AnimalHandling, AnimalHandling));

        // A duty missing from the list keeps its former weight; one with priority None is found
        // and gives 0.
        int WeightOf(AssignmentType type, int former) =>
            assignments.LastOrDefault(duty => duty.Type == type)?.ResourceProviderWeight ?? former;
    }
}
