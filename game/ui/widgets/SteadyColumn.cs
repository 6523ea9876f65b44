namespace WrackleGame;

/// <summary>
/// A column with a <see cref="SteadyRow"/> in it. While the pointer is in that row, it and all below it stand still, whatever
/// grows or shrinks above.
/// </summary>
public sealed class SteadyColumn : VerticalLayout
{
    [Authored] SteadyRow _row = null!;

    float _place;

    protected override void Arrange(int axis)
    {
        base.Arrange(axis);
        var first = Placed.IndexOf(_row.RectTransform);
        if (axis != Line || first < 0) return;
        var place = _row.Transform.LocalPosition.Y - _row.RectTransform.Nudge.Y - RectTransform.Rect.Max.Y;
        if (!_row.IsHeld) _place = place;
        for (var i = first; i < Placed.Count; i++) Placed[i].Nudge = new(0, _place - place);
    }
}
