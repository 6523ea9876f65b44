/*
 * Comparisons for sorting drifters, in which a negative result puts a first; hunger and thirst
 * pass a tie to SortByDanger, which passes its own to the level, higher first.
 */
namespace WrackleGame;

/// <summary>The orders in which food and drink are handed out.</summary>
public sealed partial class Agent
{
    public static int SortByHunger(Agent a, Agent b) =>
        b.Vitals.Hunger.Amount - a.Vitals.Hunger.Amount is not 0 and var order ? order : SortByDanger(a, b);

    /// <summary>
    /// Swapping the arguments turns the tie-breakers round as well.
    /// </summary>
    public static int SortByHungerInverse(Agent a, Agent b) => SortByHunger(b, a);

    /// <summary>
    /// Amounts of 20 and 50 give -30, so a comes first.
    /// </summary>
    public static int SortByThirst(Agent a, Agent b) =>
        a.Vitals.Thirst.Amount - b.Vitals.Thirst.Amount is not 0 and var order ? order : SortByDanger(a, b);

    public static int SortByDanger(Agent a, Agent b) =>
        a.Vitals.ReturnDangerScore() - b.Vitals.ReturnDangerScore() is not 0 and var order ? order : SortByLevelHighToLow(a, b);

    public static int SortByLevelLowToHigh(Agent a, Agent b) => a.Attributes.Level - b.Attributes.Level;

    public static int SortByLevelHighToLow(Agent a, Agent b) => SortByLevelLowToHigh(b, a);
}
