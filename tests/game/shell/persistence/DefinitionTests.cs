/*
 * Follows the numbers that stand for definitions in a save: a table hands them out, goes through
 * the formatter, is joined to the content again and must still mean the same definitions. Two
 * small kinds of definition serve as content, so that a number can also be asked for under the
 * wrong type.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class DefinitionTests : HeadlessTest
{
    sealed class FishKind : PersistentProperties { public override Types Type => Types.FishProperties; }
    sealed class NetKind : PersistentProperties { public override Types Type => Types.ItemProperties; }

    [Fact]
    public void A_definition_keeps_its_number_through_the_saves_of_a_town()
    {
        Content.LoadText("FishKind cod:\nFishKind eel:\nFishKind ray:\nNetKind net:");
        var (cod, eel, ray, net) =
            (Assets.Get<FishKind>("cod"), Assets.Get<FishKind>("eel"), Assets.Get<FishKind>("ray"), Assets.Get<NetKind>("net"));
        var content = new PersistentPropertiesReferences([cod, eel, ray, net]);
        var table = new PersistentPropertiesData(content);
        // Numbers follow the order of first use, not of the content: eel gets 0, cod 1, and eel
        // keeps 0 when asked again. A definition outside the content and an instance made from cod
        // both get -1.
        Assert.Equal([0, 1, 0, -1, -1],
            new[] { eel, cod, eel, new FishKind(), (FishKind)cod.GetInstance() }.Select(table.PersistReference));

        var formatter = new SaveFormatter(typeof(PersistentPropertiesData));
        var loaded = (PersistentPropertiesData)formatter.Deserialize(formatter.Serialize(table));
        loaded.Restore(content);

        // Cod keeps 1 from the earlier save, while ray and net take the next free numbers, 2 and
        // 3.
        Assert.Equal([2, 1, 3], new PersistentProperties[] { ray, cod, net }.Select(loaded.PersistReference));
        Assert.True(loaded.TryReturnReference<FishKind>(1, out var found));
        Assert.Same(cod, found);
        // Number 3 exists but belongs to net, so it fails on type; 4 and -1 lie outside the table.
        Assert.False(loaded.TryReturnReference<FishKind>(3, out _));
        Assert.False(loaded.TryReturnReference<FishKind>(4, out _));
        Assert.False(loaded.TryReturnReference<FishKind>(-1, out _));
    }
}
