namespace WrackleDesktop;

/// <summary>Chooses the lamps that count most: those nearest to what the camera looks at.</summary>
static class NearLamps
{
    /// <summary>
    /// Metres before it is ousted by another lamp in which a lamp fades, so that none jumps as the camera moves.
    /// </summary>
    const float FadeDistance = 2;

    /// <summary>The fourth part of a lamp's colour is the share of its light that is left after the fade.</summary>
    public static void Fill(ref SceneData data, Vector3 focus, Frustum view, int most)
    {
        if (data.AmbientAbove.W <= 0) return;
        Span<float> distances = stackalloc float[SceneData.MostLamps];
        var (count, nearestLeftOut) = (0, float.MaxValue);
        foreach (var lamp in Light.All)
        {
            var place = lamp.Transform.Position;
            if (lamp.Intensity <= 0 || !view.Touches(place, lamp.Range)) continue;
            var distance = Vector3.DistanceSquared(place, focus);
            if (count == most) nearestLeftOut = Math.Min(nearestLeftOut, Math.Max(distance, distances[count - 1]));
            if (count == most && distance >= distances[count - 1]) continue;
            var at = count < most ? count++ : count - 1;
            for (; at > 0 && distances[at - 1] > distance; at--)
            {
                distances[at] = distances[at - 1];
                data.LampPlaces[at] = data.LampPlaces[at - 1];
                data.LampColors[at] = data.LampColors[at - 1];
            }
            distances[at] = distance;
            data.LampPlaces[at] = new(place, 1 / (lamp.Range * lamp.Range));
            data.LampColors[at] = lamp.Color.ToLinear() * lamp.Intensity;
        }
        for (var i = 0; i < count; i++)
        {
            var share = Math.Min(1, (MathF.Sqrt(nearestLeftOut) - MathF.Sqrt(distances[i])) / FadeDistance);
            data.LampColors[i] = new(data.LampColors[i].AsVector3() * share, share);
        }
        data.Viewport.W = count;
    }
}
