/*
 * Packs the active fog definition into the fog material's values and hangs that material on the
 * camera. OnLateFrame reads the definition afresh, so changes made by FogController or in the
 * authored fields need no notice. If at least one layer is lit, the general, distance and height
 * values are set in turn; otherwise the camera gets no fog at all. The order of the four numbers
 * in each vector is an agreement with the shader, so both must change together.
 */
namespace WrackleGame;

/// <summary>Beside a camera: hands a fog definition to the fog shader, in the packing that shaders/fog.frag reads.</summary>
[Order(100)]
public sealed class LumagillGlobalFog : Component
{
    /// <summary>The shader counts in powers of two: 1 / √ln 2, and 1 / ln 2.</summary>
    const float SquaredDensityFactor = 1.2011224f, DensityFactor = 1.442695f;

    /// <summary>Metres from the camera to what the player looks at.</summary>
    const float WidensFrom = 60;

    /// <summary>Shows the amount of fog instead of the image.</summary>
    [Authored] public bool DebugDrawFogMask;
    [Authored] public GlobalFogDefinitionScriptableObject? FogScriptableObject;
    /// <summary>Draws the asset's definition instead of the live one.</summary>
    [Authored] public bool ForceDrawTargetFogDefinition;
    [Authored] public bool CopyFogDefinitionToCurrentOnAwake;
    [Authored] public GlobalFogDefinition CurrentFogDefinition = new();

    readonly Material _fogMaterial = new("fog", Blending.Transparent);
    Camera _camera = null!;

    /// <summary>
    /// Forcing the asset without having one falls back to the live definition.
    /// </summary>
    GlobalFogDefinition ActiveDefinition =>
        (ForceDrawTargetFogDefinition ? FogScriptableObject?.FogDefinition : null) ?? CurrentFogDefinition;

    ShaderValues Values => _fogMaterial.Values;

    protected override void OnCreated()
    {
        _camera = Get<Camera>()!;
        // The values are copied, so later blends change the live definition and leave the asset as
        // it is.
        if (CopyFogDefinitionToCurrentOnAwake) CurrentFogDefinition.CopyFrom(FogScriptableObject?.FogDefinition, true);
    }

    protected override void OnLateFrame()
    {
        var fog = ActiveDefinition;
        var isSeen = fog.DistanceFog.IsLit || fog.HeightFog.IsLit || fog.CustomHeightFog.IsLit;
        _camera.Fog = isSeen ? _fogMaterial : null;
        if (!isSeen) return;
        SetGeneralValues(fog);
        SetDistanceValues(fog);
        SetHeightValues(fog);
    }

    /// <summary>
    /// OnLateFrame attaches the material again once the component is back at work.
    /// </summary>
    protected override void OnDisabled() => _camera.Fog = null;

    void SetGeneralValues(GlobalFogDefinition fog)
    {
        // The start distance goes out negated, and a negative one counts as 0: 20 becomes -20.
        Set("_GeneralFogParams", -Math.Max(fog.StartDistance, 0), fog.ExcludeFarPixels ? 1 : 2, fog.MinFogClamp, fog.MaxFogClamp);
        Set("_SceneFogParams2", fog.HDRPunchThrough, fog.HDRPunchThroughThreshold, fog.FogColorCompositionPercentage, 0);
        Values.Set("_SceneFogColor", ColorOf(fog.DistanceFog));
        Values.Set("_HeightFogColor", ColorOf(fog.HeightFog));
        Values.Set("_CustomHeightFogColor", ColorOf(fog.CustomHeightFog));
        Values.Set("_FogDebugDraw", DebugDrawFogMask ? 1f : 0);

        // With UseSceneFogSettings the colour here is white, whatever the layer holds.
        Vector4 ColorOf(FogLayer layer) =>
            fog.EnableFogColorGammaCorrection ? fog.ColorOf(layer).ToLinear() : fog.ColorOf(layer).ToVector();
    }

    void SetDistanceValues(GlobalFogDefinition fog)
    {
        var widening = fog.DistanceFogCalculationMode == EFogCalculationMode.PlayerPositionDepth ? Widening() : 1;
        var (layer, start, end) = (fog.DistanceFog, fog.FogStartDistance * widening, fog.FogEndDistance * widening);
        // Slope and end make a line that is 1 at the start and 0 at the end. From 20 to 100 the
        // slope is 0.0125 and the last number 1.25, so at 60 it gives 1.25 - 0.75 = 0.5. A start
        // and end that all but meet give 0 instead of a division by zero.
        var slope = fog.FogMode == EFogMode.Linear && Math.Abs(end - start) > 0.0001f ? 1 / (end - start) : 0;
        // Both densities go out in every mode: 0.05 becomes about 0.0601 for the squared one and
        // 0.0721 for the plain one.
        Set("_SceneFogParams", fog.FogDensity * SquaredDensityFactor, fog.FogDensity * DensityFactor, -slope,
            end * slope);
        Set("_SceneFogMode", (int)fog.FogMode, (int)fog.DistanceFogCalculationMode, 0, 0);
        // This layer has no mask, so its player influence travels here; the other two send theirs
        // through SetMask.
        Set("_DistanceFogParams", IntensityOf(layer), 0, layer.Noise.Influence, layer.PlayerPositionInfluence);
        SetNoise("_DistanceFogNoiseParams", "_DistanceFogNoiseDirection", layer.Noise);
    }

    /// <summary>From far away the player wants to see the whole town: the clear part of the image stays as large.</summary>
    float Widening()
    {
        var seen = ShaderGlobals.Values.GetVector("_PlayerPosition").AsVector3();
        // Up to 60 metres nothing changes. At 150 the factor is 2.5, and a fog from 10 to 100 then
        // runs from 25 to 250.
        return Math.Max(1, Vector3.Distance(Transform.Position, seen) / WidensFrom);
    }

    void SetHeightValues(GlobalFogDefinition fog)
    {
        var (height, band, eye) = (fog.HeightFog, fog.CustomHeightFog, Transform.Position.Y);
        // The height of the eye goes out relative to the surface, with a flag that is 1 at or
        // below it.
        Set("_HeightParams", height.Top, eye - height.Top, eye <= height.Top ? 1 : 0, height.Falloff);
        Set("_HeightParams2", IntensityOf(height), 0, 0, height.Noise.Influence);
        SetMask("_StandardHeightControlParams", height);
        SetNoise("_HeightFogNoiseParams", "_HeightFogNoiseDirection", height.Noise);

        // The band's flag compares the eye with its bottom, not its top.
        Set("_CustomHeightParams", band.Top, band.Bottom, band.Falloff, eye <= band.Bottom ? 1 : 0);
        Set("_CustomHeightParams2", IntensityOf(band), 0, 0, band.Noise.Influence);
        SetMask("_CustomHeightControlParams", band);
        SetNoise("_CustomHeightFogNoiseParams", "_CustomHeightFogNoiseDirection", band.Noise);
    }

    /// <summary>
    /// One lit layer is enough to draw the material, so a layer that is off must send 0 itself.
    /// </summary>
    static float IntensityOf(FogLayer layer) => layer.IsOn ? layer.Intensity : 0;

    void SetMask(string name, FogLayer layer) =>
        Set(name, layer.MaskRadius, layer.MaskLowerClamp, layer.MaskPower, layer.PlayerPositionInfluence);

    void SetNoise(string shapeName, string directionName, FogNoise noise)
    {
        Set(shapeName, noise.Scale, noise.CenterOffset, noise.Power, noise.OffsetScale);
        Values.Set(directionName, new Vector4(noise.Direction, noise.Speed));
    }

    void Set(string name, float x, float y, float z, float w) => Values.Set(name, new Vector4(x, y, z, w));
}
