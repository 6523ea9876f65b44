using System.Numerics;

namespace Keel;

/// <summary><c>strip: Top 44 6</c>: along a whole edge, so thick, so far away from it and from its ends.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class StripElement : Element
{
    enum Side { Top, Bottom, Left, Right }

    [Authored] Side _side;
    [Authored] float _thickness, _room;

    public override void Build(SceneObject target)
    {
        var rect = (RectTransform)target.Transform;
        var axis = _side is Side.Top or Side.Bottom ? 1 : 0;
        var end = _side is Side.Top or Side.Right ? 1 : 0;
        Vector2 low = Vector2.Zero, high = Vector2.One, from = new(_room), to = new(-_room);
        low[axis] = high[axis] = end;
        (from[axis], to[axis]) = end == 1 ? (-_room - _thickness, -_room) : (_room, _room + _thickness);
        (rect.AnchorMin, rect.AnchorMax) = (low, high);
        rect.SetOffsets(from, to);
    }
}
