using System.Numerics;

namespace Keel;

/// <summary>The floating floor under every building: boards on beams on steel drums.</summary>
static class Decks
{
    const float Top = 0.6f;
    const float DrumRadius = 0.38f;

    /// <summary>Of their middle above calm water, so that a swell doesn't hide them.</summary>
    const float DrumHeight = 0.11f;
    const float DrumLength = 0.98f;

    /// <summary>deck: [width, depth]; its boards lie 0.6 above the water at 0. run: x or z; c: boards, c2: drums.</summary>
    public static void Build(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("deck", 2, 2);
        var run = item.Text("run", "x") switch
        {
            "x" => 0,
            "z" => 2,
            _ => throw item.Fault("a deck's boards run along x or z", "run"),
        };
        var (width, depth) = (size[0], size[1]);
        var ragged = item.Number("ragged", 0.1f);

        sketch.At(Matrix4x4.CreateTranslation(0, Top - 0.1f, 0),
            () => Planks.Floor(sketch, new(width, 0.1f, depth), run, ragged));
        foreach (var side in new[] { -1, 1 })
        {
            Beam(new(width - 0.2f, 0.18f, 0.16f), new(0, 0.32f, side * (depth / 2 - 0.16f)));
            Beam(new(0.16f, 0.18f, depth - 0.5f), new(side * (width / 2 - 0.16f), 0.32f, 0));
            Drums(sketch, width, depth, side, 0);
            Drums(sketch, depth - 2.2f * DrumRadius, width, side, 90);
        }

        void Beam(Vector3 beam, Vector3 at) => sketch.At(
            Matrix4x4.CreateTranslation(at), () => Boxes.Add(sketch, beam, Vector2.One, 0.02f, sketch.Pigment("wooddk", item)));
    }

    /// <summary>A row along one edge, lying in its direction.</summary>
    static void Drums(Sketch sketch, float edge, float across, int side, float turn)
    {
        var count = Math.Max(1, (int)((edge - 0.1f) / (DrumLength + 0.2f)));
        var step = edge / count;
        var (lying, turned) = (Matrix4x4.CreateRotationZ(-MathF.PI / 2), Matrix4x4.CreateRotationY(turn * Angles.ToRadians));
        for (var i = 0; i < count; i++)
        {
            var at = new Vector3(
                step * (i + 0.5f) - edge / 2 - DrumLength / 2 + 0.05f * sketch.Paint.Sway(),
                DrumHeight + 0.02f * sketch.Paint.Sway(),
                side * (across / 2 - DrumRadius - 0.02f));
            sketch.At(lying * Matrix4x4.CreateTranslation(at) * turned, () => Drum(sketch, sketch.Paint.Accent()));
        }
    }

    /// <summary>A steel drum standing on its end.</summary>
    static void Drum(Sketch sketch, Pigment tone)
    {
        const float r = DrumRadius, hoop = DrumRadius + 0.025f;
        Vector2[] profile = sketch.Detail == Detail.Full
            ? [new(r - 0.04f, 0), new(r, 0.03f), new(r, 0.29f), new(hoop, 0.31f), new(hoop, 0.35f), new(r, 0.37f),
                new(r, 0.61f), new(hoop, 0.63f), new(hoop, 0.67f), new(r, 0.69f), new(r, 0.95f), new(r - 0.04f, DrumLength)]
            : [new(r, 0), new(r, DrumLength)];
        Turned.Turn(sketch, profile, sketch.Detail switch { Detail.Full => 12, Detail.Low => 8, _ => 5 }, tone);
    }
}
