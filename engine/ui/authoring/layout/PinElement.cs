using System.Numerics;

namespace Keel;

/// <summary><c>pin: UpperRight 12 12</c>: in a corner or at an edge, so far inwards from it.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class PinElement : Element
{
    [Authored] Align _corner;
    [Authored] float _x, _y;

    public override void Build(SceneObject target)
    {
        var corner = new Vector2((int)_corner % 3 / 2f, 1 - (int)_corner / 3 / 2f);
        ((RectTransform)target.Transform).Pin(corner, new(corner.X == 1 ? -_x : _x, corner.Y == 1 ? -_y : _y));
    }
}
