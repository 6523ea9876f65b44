/*
 * Checks that a list of mixed step types can be written in content as a plain list, where each
 * entry's kind names the class to create and its other keys fill that class's fields.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class AuthoredListTests : HeadlessTest
{
    abstract class Step : PolymorphicPropertyDrawerListItem;

    sealed class Haul : Step
    {
        [Authored] public int Planks;
    }

    sealed class Hammer : Step;

    sealed class Chore : Asset
    {
        [Authored] public PolymorphicPropertyDrawerList<Step> Steps = new();
        [Authored] public TransformData[] Places = [];
    }

    [Fact]
    public void Steps_of_mixed_kinds_are_written_as_a_plain_list()
    {
        Content.LoadText("""
            Chore roof:
              steps:
                - kind: Haul
                  planks: 4
                - kind: Hammer
              places: [{ position: 1 2 3 }]
            """);
        var chore = Assets.Get<Chore>("roof");
        Assert.Equal(4, Assert.IsType<Haul>(chore.Steps.List[0]).Planks);
        Assert.IsType<Hammer>(chore.Steps.List[1]);
        // The place gives only a position, so its scale must come out as 1, not 0.
        Assert.Equal(1, Assert.Single(chore.Places).Scale.X);
    }
}
