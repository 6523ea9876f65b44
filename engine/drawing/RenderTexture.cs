namespace Keel;

/// <summary>A texture that a camera paints: a portrait, a preview. It stays as it is while no camera aims at it.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
    public bool IsReleased { get; private set; }

    /// <summary>Gives the memory back; the target can't be painted afterwards.</summary>
    public void Release() => IsReleased = true;
}
