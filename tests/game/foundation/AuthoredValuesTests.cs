/*
 * Loads a small asset from text and checks that the foundation's value types are filled and then
 * work. Shoal has one authored field of each type, and the test reads them back through their own
 * methods.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The foundation's values as content writes them.</summary>
public sealed class AuthoredValuesTests : HeadlessTest
{
    sealed class Shoal : Asset
    {
        [Authored] public RangedFloat Depth;
        [Authored] public RangedInt Size;
        [Authored] public RandomInRange Rest;
        [Authored] public LerpedFloat Glow;
        [Authored] public Waveform Swell = new();
        [Authored] public WeightedList<Shoal> Friends = new();
        [Authored] public SerializeReferencePickingList<string> Names = new();
        [Authored] public Vector2Polygon Area = new();
    }

    [Fact]
    public void Content_fills_them()
    {
        Content.LoadText("""
            Shoal herring:
              depth: 2 6.5
              size: { minimum: 3, maximum: 9 }
              rest: 4 5
              glow: 0 1
              swell: { function: Cosine, waveLength: 8 }
              friends:
                entries:
                  - { object: herring, weight: 1 }
                  - { object: sprat, weight: 0 }
              names: { pickingOrder: InOrder, pickingLimit: 2, items: [Silver, Dash, Glint] }
              area: { vertices: [0 0, 0 4, 4 4] }
            Shoal sprat: { depth: 1 2 }
            """);
        var herring = Assets.Get<Shoal>("herring");
        Assert.Equal(new(2, 6.5f), herring.Depth);
        Assert.Equal(6, herring.Size.ReturnSize());
        Assert.InRange(herring.Rest.Value, 4, 5);
        Assert.Equal(0.5f, herring.Glow.Lerp(0.5f));
        // Four is half of the wave length 8, where a cosine is at its lowest, -1.
        Assert.Equal(-1, herring.Swell.Evaluate(4), 1e-5);
        // Sprat has weight 0, so the draw can only give herring.
        Assert.Same(herring, herring.Friends.ReturnRandom());
        // Picking in order makes the first name certain.
        Assert.True(herring.Names.TryPickItem(out var name));
        Assert.Equal("Silver", name);
        Assert.Equal(new(4, 4), herring.Area.Vertices[2]);
    }
}
