namespace WrackleGame;

/// <summary>One of a fog's three layers. The distance layer has no heights and no mask.</summary>
public sealed record FogLayer
{
    [field: Authored] public bool IsOn { get; init; } = true;
    [field: Authored] public Color Color { get; init; } = Color.White;
    [field: Authored] public float Intensity { get; init; }

    /// <summary>The height layer's surface, or the top of the band.</summary>
    [field: Authored] public float Top { get; init; }

    [field: Authored] public float Bottom { get; init; }

    /// <summary>The density below the surface, or the exponent by which the band thins out.</summary>
    [field: Authored] public float Falloff { get; init; } = 2;

    /// <summary>How far the layer clears around the place that the player looks at.</summary>
    [field: Authored] public float PlayerPositionInfluence { get; init; }

    [field: Authored] public float MaskRadius { get; init; } = 15;
    [field: Authored] public float MaskLowerClamp { get; init; }
    [field: Authored] public float MaskPower { get; init; } = 1;
    [field: Authored] public FogNoise Noise { get; init; } = new();

    public bool IsLit => IsOn && Intensity != 0;

    /// <summary>A layer that only one side has holds still and fades.</summary>
    public static FogLayer Blend(FogLayer start, FogLayer end, float t, bool basicNoiseBlend)
    {
        if (!end.IsLit) return start with { Intensity = start.Intensity * (1 - t) };
        if (!start.IsLit) return end with { Intensity = end.Intensity * t };
        return new()
        {
            Color = Color.Lerp(start.Color, end.Color, t),
            Intensity = Numbers.Lerp(start.Intensity, end.Intensity, t),
            Top = Numbers.Lerp(start.Top, end.Top, t),
            Bottom = Numbers.Lerp(start.Bottom, end.Bottom, t),
            Falloff = Numbers.Lerp(start.Falloff, end.Falloff, t),
            PlayerPositionInfluence = Numbers.Lerp(start.PlayerPositionInfluence, end.PlayerPositionInfluence, t),
            MaskRadius = Numbers.Lerp(start.MaskRadius, end.MaskRadius, t),
            MaskLowerClamp = Numbers.Lerp(start.MaskLowerClamp, end.MaskLowerClamp, t),
            MaskPower = Numbers.Lerp(start.MaskPower, end.MaskPower, t),
            Noise = basicNoiseBlend ? FogNoise.Lerp(start.Noise, end.Noise, t) : FogNoise.Blend(start.Noise, end.Noise, t),
        };
    }
}

/// <summary>The drifting pattern of a fog layer.</summary>
public sealed record FogNoise
{
    [field: Authored] public float Influence { get; init; }

    /// <summary>Billows in a hundred metres.</summary>
    [field: Authored] public float Scale { get; init; } = 4;

    [field: Authored] public float Power { get; init; } = 1;

    /// <summary>Shifts the pattern towards thicker or thinner.</summary>
    [field: Authored] public float CenterOffset { get; init; }

    /// <summary>By how many metres it moves the layer's edge.</summary>
    [field: Authored] public float OffsetScale { get; init; } = 1;

    [field: Authored] public Vector3 Direction { get; init; } = Vector3.One;
    [field: Authored] public float Speed { get; init; } = 1;

    /// <summary>A pattern whose scale slid would race over the sea: the old one fades out, then the new one in.</summary>
    public static FogNoise Blend(FogNoise start, FogNoise end, float t)
    {
        if (start.Scale == end.Scale) return Lerp(start, end, t);
        if (end.Influence == 0) return start with { Influence = start.Influence * (1 - t) };
        if (start.Influence == 0) return end with { Influence = end.Influence * t };
        return t < 0.5f
            ? start with { Influence = start.Influence * (1 - 2 * t) }
            : end with { Influence = end.Influence * (2 * t - 1) };
    }

    public static FogNoise Lerp(FogNoise start, FogNoise end, float t) => new()
    {
        Influence = Numbers.Lerp(start.Influence, end.Influence, t),
        Scale = Numbers.Lerp(start.Scale, end.Scale, t),
        Power = Numbers.Lerp(start.Power, end.Power, t),
        CenterOffset = Numbers.Lerp(start.CenterOffset, end.CenterOffset, t),
        OffsetScale = Numbers.Lerp(start.OffsetScale, end.OffsetScale, t),
        Direction = Numbers.Lerp(start.Direction, end.Direction, t),
        Speed = Numbers.Lerp(start.Speed, end.Speed, t),
    };
}
