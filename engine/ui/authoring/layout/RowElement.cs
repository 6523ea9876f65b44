namespace Keel;

/// <summary><c>row: 6 10 MiddleLeft</c>: children side by side; gap, room around them, where they stand.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class RowElement : Element
{
    [Authored] float _gap;
    [Authored] Padding _room;
    [Authored] Align _align = Align.MiddleLeft;

    public override void Build(SceneObject target)
    {
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Padding, row.Align) = (_gap, _room, _align);
    }
}
