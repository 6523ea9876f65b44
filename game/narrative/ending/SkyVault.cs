namespace WrackleGame;

/// <summary>The working sky dome's arch of light: it spreads from the mast until all of the town stands under it.</summary>
public sealed class SkyVault : Component
{
    const float MeasureInterval = 2;

    /// <summary>Metres between the middle of the outermost building and the hem.</summary>
    [Authored] float _margin = 10;
    /// <summary>Against its radius.</summary>
    [Authored] float _height = 0.7f;
    [Authored] float _spreadRate = 0.7f;

    Vector3 _center;
    float _radius, _untilMeasured;

    protected override void OnLateFrame()
    {
        if ((_untilMeasured -= Clock.UnscaledDelta) <= 0) MeasureTown();
        var share = 1 - MathF.Exp(-_spreadRate * Clock.UnscaledDelta);
        Transform.Position = Vector3.Lerp(Transform.Position, _center, share);
        Transform.LocalScale = Vector3.Lerp(Transform.LocalScale, new(_radius, _radius * _height, _radius), share);
    }

    void MeasureTown()
    {
        _untilMeasured = MeasureInterval;
        var places = (Community.PlayerCommunity?.StandingBuildables ?? [])
            .Select(building => building.Transform.Position with { Y = 0 }).ToList();
        if (places.Count == 0) return;
        _center = (places.Aggregate(Vector3.Min) + places.Aggregate(Vector3.Max)) / 2;
        _radius = places.Max(place => Vector3.Distance(place, _center)) + _margin;
    }
}
