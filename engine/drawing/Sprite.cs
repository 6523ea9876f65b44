using System.Numerics;

namespace Keel;

/// <summary>A named part of a texture: an icon, a glyph, a portrait.</summary>
public class Sprite : Asset
{
    readonly Texture? _texture;
    readonly Rect _part;

    /// <param name="part">In pixels from the texture's upper left corner, +y down; left out it is the whole texture.</param>
    public Sprite(string name, Texture texture, Rect? part = null, string sheet = "")
    {
        Name = name;
        _texture = texture;
        _part = part ?? new(0, 0, texture.Width, texture.Height);
        Sheet = sheet;
    }

    /// <summary>For sprites that find their texture themselves.</summary>
    private protected Sprite() { }

    public virtual Texture Texture => _texture!;

    public virtual Rect Part => _part;

    /// <summary>The name of the atlas it came with; texts name it together with the sprite's own.</summary>
    public string Sheet { get; } = "";

    public Vector2 Size => Part.Size;
}
