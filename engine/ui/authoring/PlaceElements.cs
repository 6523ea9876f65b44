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

/// <summary><c>stretch: 10</c>: fills the parent but for this room; also "left right top bottom".</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class StretchElement : Element
{
    [Authored] Padding _room;

    public override void Build(SceneObject target)
    {
        var rect = (RectTransform)target.Transform;
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.One);
        rect.SetOffsets(new(_room.Left, _room.Bottom), new(-_room.Right, -_room.Top));
    }
}

enum Side { Top, Bottom, Left, Right }

/// <summary><c>strip: Top 44 6</c>: along a whole edge, so thick, so far away from it and from its ends.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class StripElement : Element
{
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

/// <summary><c>grow: 1</c>: takes its share of what a row or column has left over.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class GrowElement : Element
{
    [Authored] float _share = 1;

    public override void Build(SceneObject target)
    {
        var element = Ui.Need<LayoutElement>(target);
        var isInRow = target.Transform.Parent is { } parent && parent.SceneObject.Get<HorizontalLayout>() is { };
        if (isInRow) element.FlexibleWidth = _share;
        else element.FlexibleHeight = _share;
    }
}

/// <summary><c>fit: Height</c>: as large as the content; <c>fit: Both 300</c>: but no wider than that.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class FitElement : Element
{
    enum Sides { Width = 1, Height = 2, Both = 3 }

    [Authored] Sides _sides = Sides.Both;
    [Authored] float _maxWidth;

    public override void Build(SceneObject target)
    {
        var fitter = Ui.Need<ContentFitter>(target);
        fitter.MaxWidth = _maxWidth;
        if ((_sides & Sides.Width) != 0) fitter.Width = Fit.Preferred;
        if ((_sides & Sides.Height) != 0) fitter.Height = Fit.Preferred;
    }
}

/// <summary><c>free: true</c>: stands where it is pinned, though its parent lays out its children.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class FreeElement : Element
{
    [Authored] bool _isFree = true;

    public override void Build(SceneObject target) => Ui.Need<LayoutElement>(target).IgnoresLayout = _isFree;
}
