namespace Wrackle.Tests;

/// <summary>Draws with dice of one's own, so that the game's dice fall as they would for anybody.</summary>
static class Luck
{
    public static bool OneIn(this Dice dice, int cases) => dice.Range(0, cases) == 0;

    /// <summary>The default when there is nothing to pick from.</summary>
    public static T? Pick<T>(this Dice dice, IEnumerable<T> choices) =>
        choices.ToList() is { Count: > 0 } all ? all[dice.Range(0, all.Count)] : default;

    /// <summary>Each kind is as likely as any other, however many there are of it.</summary>
    public static T? PickByKind<T, TKind>(this Dice dice, IEnumerable<T> choices, Func<T, TKind> kind) =>
        dice.Pick(choices.GroupBy(kind)) is { } group ? dice.Pick(group) : default;

    public static T PickByWeight<T>(this Dice dice, params (int Weight, T Choice)[] choices)
    {
        var left = dice.Range(0, choices.Sum(one => one.Weight));
        return choices.First(one => (left -= one.Weight) < 0).Choice;
    }
}
