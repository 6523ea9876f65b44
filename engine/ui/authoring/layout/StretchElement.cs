using System.Numerics;

namespace Keel;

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
