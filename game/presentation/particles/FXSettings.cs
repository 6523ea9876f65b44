/*
 * Holds the authored prefabs, colours and effects that other code reads from the installed game
 * settings, as EffectsManager does with ParticleEffects.
 */
namespace WrackleGame;

/// <summary>The game's visual effects.</summary>
public sealed class FXSettings : Asset
{
    /// <summary>
    /// Half transparent; the default of each colour below except the boat range's, which is yellow.
    /// </summary>
    static readonly Color Red = new(1, 0, 0, 0.5f);

    /// <summary>Where a floating thing is poked.</summary>
    [Authored] public ParticleController? Splash;
    [Authored] public CircleWaveHighlighter? BuildingRadiusPrefab;
    [Authored] public Color BuildingRadiusColor = Red;

    /// <summary>The ring of ranges and buoys.</summary>
    [Authored] public CircleWaveHighlighter? CircleHighlighterPrefab;
    [Authored] public Color SwimmingRangeHighlighterColor = Red;
    [Authored] public Color BoatRangeHighlighterColor = new(1, 1, 0, 0.5f);
    [Authored] public Color MarkerNotSelectedInsideSwimmingHighlightRadiusColor = Red;
    [Authored] public Color MarkerNotSelectedOutsideSwimmingHighlightRadiusColor = Red;
    /// <summary>
    /// The order counts: EffectsManager stops at the first entry that has the trigger, so a second
    /// one for it stays silent.
    /// </summary>
    [Authored] public ParticleEffect[] ParticleEffects = [];
    [Authored] public PolygonLineRenderer? PolygonLineRenderer;
    [Authored] public TextPopup TextPopupPrefab = null!;
    [Authored] public OutlineColorDefinitionScriptableObject? OutlineColors;
}
