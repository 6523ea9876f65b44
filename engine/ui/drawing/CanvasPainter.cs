/*
 * Fills a canvas's draw list by walking its tree, each object's graphics before its children.
 * Paint begins the list and starts Walk with the opacity and clip kept in PaintedIn; Walk hands
 * them down as arguments, so a group or mask affects only its own branch. A living canvas further
 * down ends the walk of its branch: PaintInner leaves it the context to paint itself with.
 */
using System.Numerics;

namespace Keel;

/// <summary>
/// Walks the tree below a canvas and lets every graphic paint itself, with the opacity and the clip that hold there.
/// </summary>
sealed class CanvasPainter
{
    readonly Canvas _canvas;
    readonly Painter _painter;
    readonly DrawList _list;
    readonly Matrix4x4 _toList = Matrix4x4.Identity;
    readonly bool _isWorld;

    CanvasPainter(Canvas canvas, DrawList list)
    {
        _canvas = canvas;
        _list = list;
        _painter = new(list);
        if (canvas.Root.OrNull() is not { Space: CanvasSpace.World } root) return;
        _isWorld = true;
        // Takes the root's own world matrix out again, so that places in the list are relative to
        // the root canvas.
        Matrix4x4.Invert(root.Transform.ToWorldMatrix, out _toList);
    }

    public static void Paint(Canvas canvas, DrawList list)
    {
        list.Begin();
        var inherited = canvas.PaintedIn ?? new(Matrix3x2.Identity, 1, DrawList.Everywhere);
        // Index 0 stands for no clip; Walk relies on this when it decides whether to cut a mask's
        // area.
        var clip = inherited.Clip == DrawList.Everywhere ? (ushort)0 : list.AddClip(inherited.Clip);
        new CanvasPainter(canvas, list).Walk(canvas.RectTransform, inherited.Alpha, inherited.Clip, clip);
    }

    void Walk(RectTransform at, float alpha, DrawClip clip, ushort clipIndex)
    {
        var components = at.SceneObject.Components;
        var place = PlaceOf(at);
        if (at.OwnCanvas is { IsAlive: true } inner && !ReferenceEquals(inner, _canvas))
        {
            if (!inner.Enabled) return;
            // In front of all, it isn't cut off by the list that it belongs to.
            PaintInner(inner, new(place, alpha, inner.HasOwnOrder ? DrawList.Everywhere : clip));
            return;
        }

        Mask? mask = null;
        // Groups and the mask are gathered before anything paints, so their order among the
        // components and graphics doesn't matter. Nested groups multiply: 0.5 within 0.5 gives
        // 0.25.
        foreach (var component in components)
        {
            if (component is CanvasGroup { Enabled: true, IsAlive: true } group)
                alpha = group.IgnoresParentGroups ? group.Alpha : alpha * group.Alpha;
            else if (component is Mask { Enabled: true, IsAlive: true } found) mask = found;
        }
        // This ends the whole branch, even for a group below that ignores its parents.
        if (alpha <= 0) return;
        var context = new PaintContext(place, alpha, clip);
        var contentAlpha = alpha;
        foreach (var component in components)
        {
            if (component is not Graphic { Enabled: true, IsAlive: true } graphic) continue;
            _painter.Enter(context, clipIndex);
            graphic.Paint(_painter);
            // Affects only the children; the object's own graphics all paint with the context's
            // alpha.
            contentAlpha *= graphic.ContentAlpha;
        }
        if (at.ChildCount == 0) return;
        if (mask.Exists())
        {
            var area = Painter.BoundsOf(mask.Area, place);
            // A nested mask can only narrow the clip that it inherits.
            if (clipIndex != 0) area = area.Cut(clip.Area);
            if (area.Width <= 0 || area.Height <= 0) return;
            clip = new(area, mask.Radius * new Vector2(place.M11, place.M12).Length());
            clipIndex = _list.AddClip(clip);
        }
        foreach (var child in at.Children)
            if (child is RectTransform below && LayoutPass.IsShown(below)) Walk(below, contentAlpha, clip, clipIndex);
    }

    void PaintInner(Canvas inner, PaintContext context)
    {
        // Marked only when the context differs, so an unchanged one causes no repaint from here.
        if (inner.PaintedIn != context)
        {
            inner.PaintedIn = context;
            inner.MarkDrawing();
        }
        // Listed at this point of the walk, it keeps its place between the graphics around it.
        if (!inner.HasOwnOrder) _painter.List(inner);
    }

    Matrix3x2 PlaceOf(RectTransform at)
    {
        var m = _isWorld ? at.ToWorldMatrix * _toList : at.ToWorldMatrix;
        return new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42);
    }
}
