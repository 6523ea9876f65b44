namespace Wrackle.Tests;

/// <summary>What another player would do differently. Each shows what the game makes of it.</summary>
[Flags]
enum Habit
{
    None = 0,
    NeverSails = 1,
    TakesEverybody = 2,

    /// <summary>But for those whom the main quests ask for.</summary>
    TakesNobody = 4,

    /// <summary>Builds nothing to wash in, and nothing to lie ill in.</summary>
    NeverNurses = 8,
}
