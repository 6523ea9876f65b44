namespace WrackleGame;

/// <summary>A glowing face whose colour can be set alone.</summary>
public sealed class LightBillboard : Component
{
    [Authored] public MeshRenderer Renderer = null!;
    /// <summary>Each step doubles the brightness.</summary>
    [Authored] public int Intensity = 4;

    public void SetColor(Color color) =>
        Renderer.Values.Set("_BaseColor", Color.FromVector(color.ToVector() * MathF.Pow(2, Intensity)).WithAlpha(1));
}
