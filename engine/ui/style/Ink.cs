namespace Keel;

/// <summary>A colour by its purpose: styles and texts name it, so that it is mixed in one place.</summary>
public sealed class Ink : Asset
{
    [Authored] Color _color;

    Ink() { }

    public Ink(string name, Color color) => (Name, _color) = (name, color);

    public Color Color => _color;
}
