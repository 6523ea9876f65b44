using System.Numerics;

namespace Keel;

/// <summary>
/// The light in which a picture of a model is painted; all but the direction are amounts of light, not colours.
/// </summary>
sealed record IconLight(Vector3 ToSun, Vector3 Sun, Vector3 Above, Vector3 Below, float Exposure)
{
    /// <param name="azimuth">Degrees from +z, negative to the left.</param>
    public static IconLight Noon(float azimuth, float elevation) => new(
        Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(-elevation, azimuth, 0)),
        Light("ffe9c6") * 2.65f, Light("afcfe8") * 0.95f, Light("a0b8a0") * 0.5f, 1.08f);

    /// <summary>What a surface looks like, as sRGB.</summary>
    public Vector3 Shade(in MeshVertex vertex, Vector3 normal)
    {
        var surface = Linear(new Vector3(vertex.Red, vertex.Green, vertex.Blue) / 255);
        var open = vertex.Openness / 255f;
        open = Numbers.Lerp(open * open, open, 0.35f);

        var facing = Vector3.Dot(normal, ToSun);
        if (vertex.Finish == Finish.Cloth) facing = facing > 0 ? facing * 0.75f + 0.15f : -facing * 0.6f + 0.1f;
        var bounce = MathF.Max(0, Vector3.Dot(normal, new Vector3(-ToSun.X, 0.2f, -ToSun.Z))) * 0.07f;
        var ambient = Vector3.Lerp(Below, Above, normal.Y * 0.5f + 0.5f) + Sun * bounce;
        var light = ambient * open + Sun * (MathF.Max(facing, 0) * Numbers.Lerp(1, open, 0.3f));
        if (vertex.Finish > 0) light += new Vector3(0.6f * vertex.Finish / 127f);
        return Develop(surface * light * Exposure);
    }

    /// <summary>A soft curve that never burns out, and a little more colour.</summary>
    static Vector3 Develop(Vector3 light)
    {
        var c = light * (Vector3.One + light * 0.12f) / (Vector3.One + light * 0.78f);
        c = Vector3.Clamp(new(MathF.Pow(c.X, 1 / 2.2f), MathF.Pow(c.Y, 1 / 2.2f), MathF.Pow(c.Z, 1 / 2.2f)),
            Vector3.Zero, Vector3.One);
        c = Vector3.Lerp(c, c * c * (new Vector3(3) - 2 * c), 0.28f);
        var grey = new Vector3(Vector3.Dot(c, new(0.299f, 0.587f, 0.114f)));
        return Vector3.Clamp(Vector3.Lerp(grey, c, 1.12f), Vector3.Zero, Vector3.One);
    }

    static Vector3 Light(string hex)
    {
        var color = Color.Parse(hex);
        return Linear(new(color.R, color.G, color.B));
    }

    static Vector3 Linear(Vector3 c) => new(MathF.Pow(c.X, 2.2f), MathF.Pow(c.Y, 2.2f), MathF.Pow(c.Z, 2.2f));
}
