using System.Numerics;

namespace Keel;

/// <summary>A named part of a picture: an icon, a glyph, a portrait.</summary>
public class Sprite : Asset
{
    readonly Picture? _picture;
    readonly Rect _part;

    /// <param name="part">In pixels from the picture's upper left corner, +y down; left out it is the whole picture.</param>
    public Sprite(string name, Picture picture, Rect? part = null, string sheet = "")
    {
        Name = name;
        _picture = picture;
        _part = part ?? new(0, 0, picture.Width, picture.Height);
        Sheet = sheet;
    }

    /// <summary>For sprites that find their picture themselves.</summary>
    private protected Sprite() { }

    public virtual Picture Picture => _picture!;

    public virtual Rect Part => _part;

    /// <summary>The name of the atlas it came with; texts name it together with the sprite's own.</summary>
    public string Sheet { get; } = "";

    public Vector2 Size => Part.Size;
}
