using WrackleGame;

namespace Wrackle.Tests;

public class SaveFormatterTests
{
    [Fact]
    public void Records_come_back_with_shared_and_circular_references()
    {
        var formatter = new SaveFormatter(typeof(Crate));
        var crate = new Crate
        {
            Name = "crate", Weight = 1.5f, Colour = Colour.Blue, Colours = [Colour.Red, Colour.Blue], Where = new(1, 2, 3),
            Turn = new(0.1f, 0.2f, 0.3f, 0.9f), Packed = new DateTime(2026, 1, 2, 3, 4, 5, DateTimeKind.Local), Maybe = 4,
            Parts = [new Plank { Length = 2 }, new Nail { Length = 1, Rusty = true }, null!],
            ByColour = new() { [Colour.Blue] = "b", [Colour.Red] = "crate" },
        };
        crate.Self = crate;
        crate.Best = crate.Parts[1];

        var read = (Crate)formatter.Deserialize(formatter.Serialize(crate));

        Assert.Equal((crate.Name, crate.Weight, crate.Colour, crate.Packed, crate.Maybe, crate.Never),
            (read.Name, read.Weight, read.Colour, read.Packed, read.Maybe, read.Never));
        Assert.Equal(DateTimeKind.Local, read.Packed.Kind);
        Assert.Equal(crate.Colours, read.Colours);
        Assert.Equal(crate.ByColour, read.ByColour);
        Assert.Equal((crate.Where, crate.Turn), (read.Where, read.Turn));
        Assert.Same(read, read.Self);
        Assert.Same(read.Parts[1], read.Best);
        Assert.True(Assert.IsType<Nail>(read.Best).Rusty);
        Assert.Null(read.Parts[2]);
    }

    enum Colour { Red = 3, Blue = 7 }

    [Serializable]
    sealed class Crate
    {
        public string Name = "";
        public float Weight;
        public Colour Colour;
        public Colour[] Colours = [];
        public Vector3 Where;
        public Quaternion Turn;
        public DateTime Packed;
        public int? Maybe, Never;
        public List<Part> Parts = [];
        public Dictionary<Colour, string> ByColour = [];
        public Crate? Self;
        public Part? Best;
    }

    [Serializable] abstract class Part { public int Length; }
    [Serializable] sealed class Plank : Part;
    [Serializable] sealed class Nail : Part { public bool Rusty; }
}
