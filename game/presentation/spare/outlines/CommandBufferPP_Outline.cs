namespace WrackleGame;

/// <summary>
/// On a camera: its outlines are a soft glow, the blurred silhouette with the shape cut out, instead of a line.
/// </summary>
public sealed class CommandBufferPP_Outline : Component
{
    [Authored] public Color OutlineColor = new(0.75f, 0.75f, 0.75f), OutlineHighlightedColor = Color.White;
    /// <summary>Its colours count instead of the two above.</summary>
    [Authored] public OutlineColorDefinitionScriptableObject? ColorDefinition;
    [Authored] public bool UpdateOutlineColorsEachFrame;
    [Authored] public int BlurIterations = 3;
    /// <summary>In pixels: how far the first blur reaches, and how much farther each following one.</summary>
    [Authored] public int BlurMinSpread = 1, BlurIterationSpread;
    /// <summary>Multiplies the glow at each blur.</summary>
    [Authored] public float BlurIntensityFalloff = 1;

    protected override void OnEnabled() => RefreshMaterialEntryList();

    protected override void OnFrame()
    {
        if (UpdateOutlineColorsEachFrame) RefreshMaterialEntryList();
    }

    protected override void OnDisabled() => Get<Camera>()?.OutlineGlow = null;

    public void RefreshMaterialEntryList() => Get<Camera>()?.OutlineGlow = new(
        ColorDefinition?.OutlineColor ?? OutlineColor, ColorDefinition?.HighlightColor ?? OutlineHighlightedColor,
        BlurIterations, BlurMinSpread, BlurIterationSpread, BlurIntensityFalloff);
}
