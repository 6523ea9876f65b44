/*
 * Exercises the save formatter in two ways: whole object graphs must come back equal, with shared
 * and circular references intact, and damaged or foreign streams must fail with an ordinary error
 * at a modest cost in memory. Packed builds the graph that most of the tests start from, and Cost
 * measures what reading a stream allocates. The nested classes at the end supply the shapes to be
 * stored, among them an older and a newer Boat.
 */
using System.Runtime;
using WrackleGame;

namespace Wrackle.Tests;

public class SaveFormatterTests
{
    static readonly SaveFormatter Formatter = new(typeof(Crate));

    /// <summary>
    /// Covers the hard cases in one object: a crate that holds itself, a nail reachable by two
    /// ways, a null in a list, and parts of different classes.
    /// </summary>
    static Crate Packed()
    {
        var crate = new Crate
        {
            Name = "crate", Weight = 1.5f, Colour = Colour.Blue, Colours = [Colour.Red, Colour.Blue], Where = new(1, 2, 3),
            Turn = new(0.1f, 0.2f, 0.3f, 0.9f), Packed = new DateTime(2026, 1, 2, 3, 4, 5, DateTimeKind.Local), Maybe = 4,
            Parts = [new Plank { Length = 2 }, new Nail { Length = 1, Rusty = true }, null!],
            ByColour = new() { [Colour.Blue] = "b", [Colour.Red] = "crate" },
        };
        crate.Self = crate;
        crate.Best = crate.Parts[1];
        return crate;
    }

    [Fact]
    public void Records_come_back_with_shared_and_circular_references()
    {
        var crate = Packed();
        var read = (Crate)Formatter.Deserialize(Formatter.Serialize(crate));

        Assert.Equal((crate.Name, crate.Weight, crate.Colour, crate.Packed, crate.Maybe, crate.Never),
            (read.Name, read.Weight, read.Colour, read.Packed, read.Maybe, read.Never));
        // Comparing two DateTime values ignores their kind, so it needs a check of its own.
        Assert.Equal(DateTimeKind.Local, read.Packed.Kind);
        Assert.Equal(crate.Colours, read.Colours);
        Assert.Equal(crate.ByColour, read.ByColour);
        Assert.Equal((crate.Where, crate.Turn), (read.Where, read.Turn));
        Assert.Equal(crate.Layers, read.Layers);
        Assert.Same(read, read.Self);
        Assert.Same(read.Parts[1], read.Best);
        Assert.True(Assert.IsType<Nail>(read.Best).Rusty);
        Assert.Null(read.Parts[2]);
    }

    [Fact]
    public void A_hostile_stream_ends_in_an_error_and_never_takes_much_memory()
    {
        var crate = Packed();
        for (var i = 0; i < 200; i++) crate.Parts.Add(new Plank { Length = i });
        var bytes = Formatter.Serialize(crate);
        // Measured on the undamaged stream, as the yardstick for the damaged ones.
        var honest = Cost(bytes);

        var dice = new Dice(1);
        for (var copy = 0; copy < 1000; copy++)
        {
            byte[] damaged = [.. bytes];
            // One to three bytes are overwritten. A changed length or count could ask for a huge
            // array, which the limit of twice the honest cost would reveal.
            for (var hits = dice.Range(1, 4); hits > 0; hits--) damaged[dice.Range(0, bytes.Length)] = (byte)dice.Range(0, 256);
            Assert.InRange(Cost(damaged), 0, 2 * honest);
        }
    }

    [Fact]
    public void A_large_save_is_read_while_somebody_else_holds_the_collections()
    {
        var crate = Packed();
        // 2 << 20 is 2,097,152 characters, enough to make this a large save.
        crate.Name = new('a', 2 << 20);
        var bytes = Formatter.Serialize(crate);
        // The runtime allows one such region per process, and starting a second throws. Reading
        // must therefore work while this one is held.
        GC.TryStartNoGCRegion(100 << 20);
        try { Assert.Equal(crate.Name, ((Crate)Formatter.Deserialize(bytes)).Name); }
        finally
        {
            // The region ends by itself if more is allocated than was reserved, and ending it
            // again would throw.
            if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion) GC.EndNoGCRegion();
        }
    }

    [Fact]
    public void A_list_costs_no_more_than_its_stream_pays_for_and_no_text_is_missing()
    {
        // A Spot? takes room for sixteen floats and a flag even when it is null, so 100,000 of
        // them need over six megabytes. The limit ties that to the length of the stream.
        var empty = Formatter.Serialize(new Crate { Name = null!, Spots = [.. new Spot?[100_000]] });
        Assert.InRange(Cost(empty), 0, 30 * empty.Length);
        var nameless = (Crate)Formatter.Deserialize(Formatter.Serialize(new Crate { Name = null! }));
        // A null in a string declared as not nullable is read as empty text, while one in a
        // nullable string stays null.
        Assert.Equal(("", null), (nameless.Name, nameless.Label));
    }

    [Fact]
    public void References_may_lead_anywhere_without_ending_the_game()
    {
        var bytes = Formatter.Serialize(Packed());
        // Looks for the marker byte followed by a small number and points each such reference at
        // the ids 1 to 40 in turn, which yields loops and objects of the wrong class. A stack
        // overflow could not be caught and would end the test run itself.
        for (var at = 0; at < bytes.Length - 4; at++)
        {
            const byte reference = 9, most = 40;
            if (bytes[at] != reference || bytes[at + 1] > most || bytes[at + 2] != 0) continue;
            for (byte id = 1; id <= most; id++)
            {
                byte[] bent = [.. bytes];
                bent[at + 1] = id;
                Cost(bent);
            }
        }
    }

    /// <summary>
    /// Returns the bytes allocated on this thread, whether reading succeeds or fails. Ordinary
    /// exceptions are an accepted outcome; running out of memory or stack is not, and fails the
    /// test.
    /// </summary>
    static long Cost(byte[] bytes)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        try { Formatter.Deserialize(bytes); }
        catch (Exception error) when (error is not (OutOfMemoryException or InsufficientExecutionStackException)) { }
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    [Fact]
    public void A_stream_that_names_another_class_is_refused()
    {
        var stranger = new SaveFormatter(typeof(Stranger)).Serialize(new Stranger());
        var error = Assert.Throws<NotSupportedException>(() => Formatter.Deserialize(stranger));
        Assert.StartsWith("Unable to bind type", error.Message);
    }

    [Fact]
    public void A_member_that_an_older_save_lacks_keeps_its_default()
    {
        // The two Boats share only Length. Gone has no place in the new class and is dropped,
        // while Speed and Crew are not in the stream and keep 1 and null.
        var old = new SaveFormatter(typeof(Old.Harbour.Boat)).Serialize(new Old.Harbour.Boat { Length = 4 });
        var read = (Harbour.Boat)new SaveFormatter(typeof(Harbour.Boat)).Deserialize(old);
        Assert.Equal((4, 1f, null), (read.Length, read.Speed, read.Crew));
    }

    static class Old
    {
        internal static class Harbour
        {
            [Serializable] internal sealed class Boat { public int Length; public string Gone = "gone"; }
        }
    }

    static class Harbour
    {
        /// <summary>
        /// The attribute goes with the initial value of Speed, which has to survive when the stream
        /// says nothing about it.
        /// </summary>
        [Serializable, DefaultsFromConstructor]
        internal sealed class Boat { public int Length; public float Speed = 1; public List<string>? Crew; }
    }

    [Serializable] sealed class Stranger;

    /// <summary>
    /// The values differ from the positions 0 and 1, so mixing up the two would show.
    /// </summary>
    enum Colour { Red = 3, Blue = 7 }

    [Serializable]
    sealed class Crate
    {
        public string Name = "";
        public string? Label;
        public List<Spot?> Spots = [];
        public float Weight;
        public Colour Colour;
        public Colour[] Colours = [];
        public Vector3 Where;
        public Quaternion Turn;
        public DateTime Packed;
        public int? Maybe, Never;
        public List<Part> Parts = [];
        public Dictionary<Colour, string> ByColour = [];
        public List<List<int>> Layers = [[1], [2, 3]];
        public Crate? Self;
        public Part? Best;
    }

    [Serializable] struct Spot { public Quaternion Turn, Sway, Swing, Roll; }
    /// <summary>
    /// Being abstract, it cannot be created from the list's declared type; the stream has to say
    /// which part each one is.
    /// </summary>
    [Serializable] abstract class Part { public int Length; }
    [Serializable] sealed class Plank : Part;
    [Serializable] sealed class Nail : Part { public bool Rusty; }
}
