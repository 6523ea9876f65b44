namespace WrackleGame;

/// <summary>
/// A column with a <see cref="SteadyRow"/> in it. While the pointer is in that row, it and all below it stand still, whatever
/// grows or shrinks above. Where they would lie behind a board below, they stand beside what is above the row.
/// </summary>
public sealed class SteadyColumn : VerticalLayout
{
    [Authored] SteadyRow _row = null!;
    [Authored] RectTransform[] _boardsBelow = [];

    /// <summary>How far down the column reaches when all of it stands in line.</summary>
    float _foot;
    float _place;
    bool _isBeside;

    protected override void OnLateFrame()
    {
        if (_row.IsHeld) return;
        var foot = RectTransform.ToWorld(new(0, RectTransform.Rect.Max.Y - _foot, 0)).Y;
        var isBeside = Array.Exists(_boardsBelow, board => board.ScreenRect.Max.Y > foot);
        if (isBeside == _isBeside) return;
        _isBeside = isBeside;
        MarkLayout();
    }

    protected override void Arrange(int axis)
    {
        base.Arrange(axis);
        var first = Placed.IndexOf(_row.RectTransform);
        if (first < 0) return;
        if (_isBeside && first > 0) MoveBeside(first, axis);
        if (axis != Line) return;
        _foot = Placed.Sum(part => part.Size.Y + Spacing) - Spacing;
        var place = _row.Transform.LocalPosition.Y - _row.RectTransform.Nudge.Y - RectTransform.Rect.Max.Y;
        if (!_row.IsHeld) _place = place;
        for (var i = first; i < Placed.Count; i++) Placed[i].Nudge = new(0, _place - place);
    }

    void MoveBeside(int first, int axis)
    {
        var way = Placed[first - 1].Size[axis] + Spacing;
        for (var i = first; i < Placed.Count; i++)
            Placed[i].AnchoredPosition += axis == 0 ? new(way, 0) : new Vector2(0, way);
    }
}
