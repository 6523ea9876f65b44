namespace WrackleGame;

public enum EFogMode { Linear = 0, Exponential = 1, ExponentialSquared = 2 }

/// <summary>From where the distance layer is measured: along the view, from the camera, or from where the player looks.</summary>
public enum EFogCalculationMode { Depth = 0, RadialDepth = 1, PlayerPositionDepth = 2 }

/// <summary>How a fog looks: by distance, below a height, and in a band between two heights.</summary>
public sealed class GlobalFogDefinition
{
    [Authored] public bool EnableFogColorGammaCorrection = true;
    /// <summary>How much of the distance layer's colour the other two take.</summary>
    [Authored] public float FogColorCompositionPercentage;
    /// <summary>Leaves the sky clear.</summary>
    [Authored] public bool ExcludeFarPixels;
    [Authored] public float StartDistance;
    [Authored] public float MinFogClamp, MaxFogClamp = 1;
    /// <summary>How much of what is brighter than the threshold shines through.</summary>
    [Authored] public float HDRPunchThrough, HDRPunchThroughThreshold = 2;
    /// <summary>Mode, density and colours are then those of the hour's own haze.</summary>
    [Authored] public bool UseSceneFogSettings;
    [Authored] EFogMode _fogMode;
    [Authored] float _fogDensity = 0.05f;
    [Authored] public float FogStartDistance, FogEndDistance = 100;
    [Authored] public EFogCalculationMode DistanceFogCalculationMode;

    [Authored] public FogLayer DistanceFog = new() { Noise = new() { Power = 0.75f, OffsetScale = 20 } };
    [Authored] public FogLayer HeightFog = new() { Top = 1 };
    [Authored] public FogLayer CustomHeightFog = new() { Top = 5 };

    public EFogMode FogMode { get => UseSceneFogSettings ? EFogMode.ExponentialSquared : _fogMode; set => _fogMode = value; }
    public float FogDensity { get => UseSceneFogSettings ? Daylight.Now.FogDensity : _fogDensity; set => _fogDensity = value; }

    /// <summary>The height layers show the distance layer's colour even while that layer itself is dark.</summary>
    bool SharesDistanceColor => (HeightFog.IsOn || CustomHeightFog.IsOn) && FogColorCompositionPercentage != 1;

    /// <summary>Fog is lit by the horizon, so white is the scene's own fog colour.</summary>
    public Color ColorOf(FogLayer layer) => UseSceneFogSettings ? Color.White : layer.Color;

    public void CopyFrom(GlobalFogDefinition? source, bool setFlagsAndFogModes)
    {
        if (source is null) return;
        if (setFlagsAndFogModes) CopyFromFlagsOnly(source);
        BlendGeneral(source, source, 0);
        _fogDensity = source._fogDensity;
        DistanceFog = Copy(source.DistanceFog, DistanceFog);
        HeightFog = Copy(source.HeightFog, HeightFog);
        CustomHeightFog = Copy(source.CustomHeightFog, CustomHeightFog);

        static FogLayer Copy(FogLayer layer, FogLayer own) =>
            layer with { IsOn = own.IsOn, Intensity = layer.IsOn ? layer.Intensity : 0 };
    }

    public void CopyFromFlagsOnly(GlobalFogDefinition? source)
    {
        if (source is null) return;
        (EnableFogColorGammaCorrection, ExcludeFarPixels) = (source.EnableFogColorGammaCorrection, source.ExcludeFarPixels);
        (UseSceneFogSettings, _fogMode) = (source.UseSceneFogSettings, source._fogMode);
        DistanceFogCalculationMode = source.DistanceFogCalculationMode;
        DistanceFog = DistanceFog with { IsOn = source.DistanceFog.IsOn };
        HeightFog = HeightFog with { IsOn = source.HeightFog.IsOn };
        CustomHeightFog = CustomHeightFog with { IsOn = source.CustomHeightFog.IsOn };
    }

    /// <summary>Without a source it blends from its own values.</summary>
    public void BlendTo(GlobalFogDefinition target, float blendPercentage, bool setFlagsAndFogModes,
        GlobalFogDefinition? source = null, bool basicNoiseBlend = false)
    {
        var (from, t) = (source ?? this, blendPercentage.Clamp01());
        var distance = Blend(from.DistanceFog, target.DistanceFog, DistanceFog);
        var isColorShown = target.DistanceFog.IsLit ? from.SharesDistanceColor : target.SharesDistanceColor;
        if (isColorShown)
            distance = distance with
            {
                Color = Color.Lerp(from.ColorOf(from.DistanceFog), target.ColorOf(target.DistanceFog), t),
            };

        DistanceFog = distance;
        HeightFog = Blend(from.HeightFog, target.HeightFog, HeightFog);
        CustomHeightFog = Blend(from.CustomHeightFog, target.CustomHeightFog, CustomHeightFog);
        BlendGeneral(from, target, t);
        if (!setFlagsAndFogModes) return;
        CopyFromFlagsOnly(target);
        _fogMode = target.FogMode;

        FogLayer Blend(FogLayer a, FogLayer b, FogLayer own) =>
            FogLayer.Blend(a with { Color = from.ColorOf(a) }, b with { Color = target.ColorOf(b) }, t, basicNoiseBlend)
                with { IsOn = own.IsOn };
    }

    void BlendGeneral(GlobalFogDefinition a, GlobalFogDefinition b, float t)
    {
        FogColorCompositionPercentage = Numbers.Lerp(a.FogColorCompositionPercentage, b.FogColorCompositionPercentage, t);
        StartDistance = Numbers.Lerp(a.StartDistance, b.StartDistance, t);
        MinFogClamp = Numbers.Lerp(a.MinFogClamp, b.MinFogClamp, t);
        MaxFogClamp = Numbers.Lerp(a.MaxFogClamp, b.MaxFogClamp, t);
        HDRPunchThrough = Numbers.Lerp(a.HDRPunchThrough, b.HDRPunchThrough, t);
        HDRPunchThroughThreshold = Numbers.Lerp(a.HDRPunchThroughThreshold, b.HDRPunchThroughThreshold, t);
        _fogDensity = Numbers.Lerp(a.FogDensity, b.FogDensity, t);
        FogStartDistance = Numbers.Lerp(a.FogStartDistance, b.FogStartDistance, t);
        FogEndDistance = Numbers.Lerp(a.FogEndDistance, b.FogEndDistance, t);
    }
}

public sealed class GlobalFogDefinitionScriptableObject : Asset
{
    [Authored] public GlobalFogDefinition FogDefinition = new();
}
