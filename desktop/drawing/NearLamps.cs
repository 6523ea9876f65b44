namespace WrackleDesktop;

/// <summary>Chooses the lamps that count most: those nearest to what the camera looks at.</summary>
static class NearLamps
{
    public static void Fill(ref SceneData data, Vector3 focus, Frustum view, int most)
    {
        if (data.AmbientAbove.W <= 0) return;
        Span<float> distances = stackalloc float[SceneData.MostLamps];
        var count = 0;
        foreach (var lamp in Light.All)
        {
            var place = lamp.Transform.Position;
            if (lamp.Intensity <= 0 || !view.Touches(place, lamp.Range)) continue;
            var distance = Vector3.DistanceSquared(place, focus);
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
        data.Viewport.W = count;
    }
}
