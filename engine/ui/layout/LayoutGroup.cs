using System.Numerics;

namespace Keel;

/// <summary>Room kept free inside the edges.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public static Padding All(float size) => new(size, size, size, size);

    /// <summary>What it leaves of the rectangle.</summary>
    public Rect Inside(Rect rect) =>
        new(rect.X + Left, rect.Y + Bottom, MathF.Max(0, rect.Width - Sum(0)), MathF.Max(0, rect.Height - Sum(1)));

    public float Sum(int axis) => axis == 0 ? Left + Right : Top + Bottom;
}

public enum Align : byte
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}

/// <summary>
/// Places its active children. A child asks for what its <see cref="LayoutElement"/> says, else for its own size where one was
/// set and its anchors don't stretch, else for what its content needs.
/// </summary>
public abstract class LayoutGroup : UiElement
{
    [Authored] Padding _padding;
    [Authored] Align _align;

    /// <summary>The children to place, in order; those that ignore the layout left out.</summary>
    protected readonly List<RectTransform> Placed = [];

    public Padding Padding { get => _padding; set { _padding = value; MarkLayout(); } }

    /// <summary>Where the children stand in room that is left over.</summary>
    public Align Align { get => _align; set { _align = value; MarkLayout(); } }

    protected internal override void OnEnabled() => MarkLayout();

    protected internal override void OnDisabled()
    {
        foreach (var child in Transform.Children) (child as RectTransform).OrNull()?.Release();
        MarkLayout();
    }

    protected void CollectChildren()
    {
        Placed.Clear();
        foreach (var child in Transform.Children)
        {
            if (child is not RectTransform rect || !LayoutPass.IsShown(rect)) continue;
            if (rect.SceneObject.Get<LayoutElement>() is not { Enabled: true, IgnoresLayout: true }) Placed.Add(rect);
        }
    }

    protected static LayoutSizes Ask(RectTransform child, int axis)
    {
        var asked = child.AskedSize(axis);
        var own = child.SizeDelta[axis];
        if (own <= 0 || child.AnchorMin[axis] != child.AnchorMax[axis]) return asked;
        foreach (var component in child.SceneObject.Components)
        {
            if (component is LayoutElement { Enabled: true } word && word.SaysSize(axis)) return asked;
            if (component is ContentFitter { Enabled: true } fitter && fitter.Fits(axis)) return asked;
        }
        return new(own, own, asked.Flexible);
    }

    /// <summary>0 at the lower edge, 1 at the upper one; along x from left to right.</summary>
    protected float AlignAlong(int axis) => axis == 0 ? (int)_align % 3 / 2f : 1 - (int)_align / 3 / 2f;

    /// <summary>From the left or upper edge, padding included.</summary>
    protected void GiveFromStart(RectTransform child, int axis, float start, float size) =>
        child.Give(axis, axis == 0 ? start : RectTransform.Size.Y - start - size, size);

    protected Vector2 Inner => RectTransform.Size - new Vector2(_padding.Sum(0), _padding.Sum(1));
}
