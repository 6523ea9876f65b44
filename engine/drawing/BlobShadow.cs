using System.Numerics;

namespace Keel;

/// <summary>A soft dark spot at its object's feet, as dark as its tint's alpha: small figures stand out from the floor.</summary>
public sealed class BlobShadow : Renderer
{
    [Authored] float _width = 1;

    public float Width => _width;

    public override Bounds Bounds => Bounds.Around(Transform.Position, new Vector3(_width));

    protected internal override void OnEnabled() => Renderers<BlobShadow>.Add(this);

    protected internal override void OnDisabled() => Renderers<BlobShadow>.Remove(this);
}
