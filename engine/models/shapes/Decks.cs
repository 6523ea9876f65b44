using System.Numerics;

namespace Keel;

/// <summary>The floating floor under every building: boards on beams on steel drums.</summary>
static class Decks
{
    const float Top = 0.6f;
    const float DrumRadius = 0.38f;
    const float DrumLength = 0.98f;

    /// <summary>deck: [width, depth]; its boards lie 0.6 above the water, which is at 0. run: x or z; c: boards, c2: drums.</summary>
    public static void Build(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("deck", 2, 2);
        var run = item.Text("run", "x") switch { "x" => 0, "z" => 2, _ => throw item.Fault("a deck's boards run along x or z", "run") };
        var place = sketch.Place;

        sketch.Place = Matrix4x4.CreateTranslation(0, Top - 0.1f, 0) * place;
        Planks.Floor(sketch, new(size[0], 0.1f, size[1]), run, item.Number("ragged", 0.1f));
        foreach (var side in new[] { -1, 1 })
        {
            Beam(new(size[0] - 0.2f, 0.18f, 0.16f), new(0, 0.32f, side * (size[1] / 2 - 0.16f)));
            Beam(new(0.16f, 0.18f, size[1] - 0.5f), new(side * (size[0] / 2 - 0.16f), 0.32f, 0));
            Drums(size[0], size[1], side, 0);
            Drums(size[1] - 2.2f * DrumRadius, size[0], side, 90);
        }
        sketch.Place = place;

        void Beam(Vector3 beam, Vector3 at)
        {
            sketch.Place = Matrix4x4.CreateTranslation(at) * place;
            Boxes.Add(sketch, beam, Vector2.One, 0.02f, sketch.Pigment("wooddk", item));
        }

        // A row along one edge, lying in its direction.
        void Drums(float edge, float across, int side, float turn)
        {
            var count = Math.Max(1, (int)((edge - 0.1f) / (DrumLength + 0.2f)));
            var step = edge / count;
            for (var i = 0; i < count; i++)
            {
                var at = new Vector3(step * (i + 0.5f) - edge / 2 - DrumLength / 2 + 0.05f * sketch.Paint.Sway(), -0.02f + 0.02f * sketch.Paint.Sway(), side * (across / 2 - DrumRadius - 0.06f));
                sketch.Place = Matrix4x4.CreateRotationZ(-MathF.PI / 2) * Matrix4x4.CreateTranslation(at) * Matrix4x4.CreateRotationY(turn * Angles.ToRadians) * place;
                Drum(sketch, sketch.Paint.Accent());
            }
        }
    }

    /// <summary>A steel drum standing on its end.</summary>
    static void Drum(Sketch sketch, Pigment tone)
    {
        const float r = DrumRadius, hoop = DrumRadius + 0.025f;
        Vector2[] profile = sketch.Detail == Detail.Full
            ? [new(r - 0.04f, 0), new(r, 0.03f), new(r, 0.29f), new(hoop, 0.31f), new(hoop, 0.35f), new(r, 0.37f), new(r, 0.61f), new(hoop, 0.63f), new(hoop, 0.67f), new(r, 0.69f), new(r, 0.95f), new(r - 0.04f, DrumLength)]
            : [new(r, 0), new(r, DrumLength)];
        Turned.Turn(sketch, profile, sketch.Detail switch { Detail.Full => 12, Detail.Low => 8, _ => 5 }, tone);
    }
}
