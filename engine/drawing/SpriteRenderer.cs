using System.Numerics;

namespace Keel;

/// <summary>A flat texture in the world: a sign, an icon above a house, a tiled pattern on the water.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Authored] Vector2 _size = Vector2.One;
    [Authored] Vector2 _tiles = Vector2.One;
    [Authored] bool _facesCamera = true;

    Texture? _texture;
    Sprite? _sprite;

    public Texture? Texture
    {
        get => _texture;
        set
        {
            _texture = value;
            if (value is not null) Values.Set("image", value);
        }
    }

    /// <summary>Shows one sign of a sheet.</summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            _sprite = value;
            Texture = value?.Texture;
            ShowPart();
        }
    }

    /// <summary>What its shader reads.</summary>
    public ShaderValues Values { get; } = new();

    /// <summary>In metres.</summary>
    public Vector2 Size { get => _size; set => _size = value; }

    /// <summary>How often the texture repeats across and up.</summary>
    public Vector2 Tiles
    {
        get => _tiles;
        set
        {
            _tiles = value;
            ShowPart();
        }
    }

    /// <summary>Otherwise it lies in its object's plane and faces along +z.</summary>
    public bool FacesCamera { get => _facesCamera; set => _facesCamera = value; }

    public override Bounds Bounds =>
        Bounds.Around(Vector3.Zero, new Vector3(_size, _facesCamera ? _size.X : 0)).Transform(Transform.ToWorldMatrix);

    protected internal override void OnEnabled()
    {
        ShowPart();
        Renderers<SpriteRenderer>.Add(this);
    }

    void ShowPart()
    {
        var whole = _sprite is null ? Vector2.One : new(_sprite.Texture.Width, _sprite.Texture.Height);
        var part = _sprite?.Part ?? new(0, 0, 1, 1);
        Values.Set("tiles", new Vector4(_tiles * part.Size / whole, part.X / whole.X, part.Y / whole.Y));
    }

    protected internal override void OnDisabled() => Renderers<SpriteRenderer>.Remove(this);
}
