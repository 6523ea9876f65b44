namespace WrackleGame;

/// <summary>Blends the light of the scene from night over dusk to noon, as the time manager says.</summary>
public sealed class CircadianVisuals : Component
{
    /// <summary>Of the day-night blend: what lies below fades from dusk into night.</summary>
    const float Dusk = 0.5f;

    protected override void OnLateFrame() => Daylight.Now = LightAt(GameManager.TimeManager?.ReturnDayNightBlend() ?? 1);

    public static LightPreset LightAt(float blend) => blend >= Dusk
        ? LightPreset.Blend(LightPreset.Dusk, LightPreset.Noon, (blend - Dusk) / (1 - Dusk))
        : LightPreset.Blend(LightPreset.Night, LightPreset.Dusk, blend / Dusk);
}
