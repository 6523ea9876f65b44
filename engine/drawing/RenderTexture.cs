namespace Keel;

/// <summary>A texture that a camera paints: a portrait, a preview. It stays as it is while no camera aims at it.</summary>
/// <param name="isStill">Painted seldom: its pixels are read back, so it scales down well and outlives the card's copy.</param>
public sealed class RenderTexture(int width, int height, bool isStill = false)
    : Texture(width, height, isStill ? new byte[width * height * 4] : null)
{
    public bool IsStill => isStill;

    public bool IsReleased { get; private set; }

    /// <summary>Gives the memory back; the target can't be painted afterwards.</summary>
    public void Release() => IsReleased = true;
}
