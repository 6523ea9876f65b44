/*
 * Saves and loads rings of ferries to check that references survive. Save and Load put their work
 * between the pre and post actions of the life cycle, because the numbers that join records to
 * objects hold only in that span. Load makes the objects first and links them afterwards, so the
 * order of the records does not matter.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class PersistentReferenceTests : HeadlessTest
{
    static readonly SaveFormatter Formatter = new(typeof(HarbourPersistentData));

    public PersistentReferenceTests() => PersistenceLifeCycle.Register<Ferry>();

    /// <summary>
    /// Makes a ring: of three ferries, 0 tows 1, 1 tows 2 and 2 tows 0.
    /// </summary>
    static Ferry[] Launch(int count)
    {
        Ferry[] ferries = [.. Enumerable.Range(0, count).Select(_ => new SceneObject("Ferry").Add<Ferry>())];
        // The first refers to one whose record comes later, the last back to the first.
        for (var i = 0; i < count; i++) ferries[i].Tow(ferries[(i + 1) % count]);
        return ferries;
    }

    static byte[] Save(Ferry[] ferries)
    {
        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Saving);
        var bytes = Formatter.Serialize(new HarbourPersistentData(ferries, [ferries[^1]]));
        PersistenceLifeCycle.OnPostPersistenceAction();
        return bytes;
    }

    /// <summary>
    /// The order changes only how the ferries are created. The result follows the order of the
    /// records, so index i is the ferry that was saved as number i.
    /// </summary>
    static Ferry[] Load(byte[] bytes, Func<IEnumerable<FerryPersistentData>, IEnumerable<FerryPersistentData>>? order = null)
    {
        var harbour = (HarbourPersistentData)Formatter.Deserialize(bytes);
        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Loading);
        foreach (var record in order?.Invoke(harbour.Ferries) ?? harbour.Ferries) record.Restore();
        foreach (var record in harbour.Ferries) record.RestoreReferences();
        Ferry[] ferries = [.. harbour.Ferries.Select(record => record.Instance!)];
        // Has to come before the post action, after which looking up a number throws.
        Assert.Equal(harbour.Moored.Select(index => ferries[index]), PersistenceHelper.ReturnRestored<Ferry>(harbour.Moored));
        PersistenceLifeCycle.OnPostPersistenceAction();
        return ferries;
    }

    static (Vector3, float)[] State(Ferry[] ferries) => [.. ferries.Select(ferry => (ferry.Transform.Position, ferry.Speed))];

    [Fact]
    public void What_was_saved_on_the_way_ends_like_what_went_on()
    {
        var ferries = Launch(5);
        Game.Run(3);
        var save = Save(ferries);
        // The dice are not part of the harbour's record, so their state is kept beside it and put
        // back after the load.
        var dice = Dice.Shared.State;
        Game.Run(3);
        var end = State(ferries);
        // Ferries left alive would go on drawing from the shared dice and change the course of the
        // loaded ones.
        foreach (var ferry in ferries) ferry.SceneObject.Destroy();
        Game.Step();

        var loaded = Load(save);
        Dice.Shared.State = dice;
        Game.Run(3);

        Assert.Equal(end, State(loaded));
        Assert.Same(loaded[0], loaded[4].Towed);
        Assert.Same(loaded[4], loaded[0].TowedBy);
        // Loading leaves no numbers behind; a ferry that kept one could be mistaken in the next
        // save.
        Assert.All(loaded, ferry => Assert.Equal(-1, ferry.PersistentIndex));
        Assert.Throws<NotSupportedException>(() => PersistentReference<Ferry>.TryReturnReference(0, out _));
    }

    [Fact]
    public void References_find_their_objects_in_whatever_order_these_return()
    {
        var loaded = Load(Save(Launch(3)), records => records.Reverse());
        Assert.Same(loaded[1], loaded[0].Towed);
        Assert.Same(loaded[0], loaded[2].Towed);
    }

    [Fact]
    public void Who_is_gone_when_the_save_begins_is_nobody_and_who_goes_while_it_is_written_is_still_in_it()
    {
        var ferries = Launch(3);
        // Gone before the save begins, so the reference to it from ferry 0 must load as nobody.
        ferries[1].Destroy();
        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Saving);
        var record = new HarbourPersistentData([ferries[0], ferries[2]], []);
        // Gone only after its record was made, so the record stays valid. Ferry 0 returns as
        // loaded[0], and ferry 2, now loaded[1], still tows it.
        ferries[0].Destroy();
        var bytes = Formatter.Serialize(record);
        PersistenceLifeCycle.OnPostPersistenceAction();

        var loaded = Load(bytes);
        Assert.False(loaded[0].Towed.Exists());
        Assert.Same(loaded[0], loaded[1].Towed);
    }
}
