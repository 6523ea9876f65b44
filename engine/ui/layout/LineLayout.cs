/*
 * Places children in a row or column, with one code path for both, since subclasses only say
 * through Line which axis (0 width, 1 height) the children follow. Along that axis Measure adds up
 * what the children ask for and Arrange shares out the room; across it Measure takes the largest
 * request and each child is sized by itself. Both take each child's request through AskExpanded,
 * so measured and placed sizes rest on the same numbers.
 */
namespace Keel;

/// <summary>Children one after the other.</summary>
public abstract class LineLayout : LayoutGroup
{
    [Authored] float _spacing;
    [Authored] bool _expandsWidth, _expandsHeight;

    public float Spacing { get => _spacing; set { _spacing = value; MarkLayout(); } }

    /// <summary>Room that is left over goes to the children, in equal parts where none is flexible.</summary>
    public bool ExpandsWidth { get => _expandsWidth; set { _expandsWidth = value; MarkLayout(); } }

    /// <summary>0 from left to right, 1 from top to bottom.</summary>
    protected abstract int Line { get; }

    protected internal override LayoutSizes Measure(int axis)
    {
        CollectChildren();
        var sum = new LayoutSizes();
        foreach (var child in Placed)
        {
            var asked = AskExpanded(child, axis);
            sum = axis == Line ? sum.Add(asked) : sum.Join(asked);
        }
        // Padding and gaps are fixed room, so they raise Min and Preferred but not the flexible
        // weight.
        var around = Padding.Sum(axis) + (axis == Line ? _spacing * Math.Max(0, Placed.Count - 1) : 0);
        return new(sum.Min + around, sum.Preferred + around, sum.Flexible);
    }

    protected internal override void Arrange(int axis)
    {
        CollectChildren();
        if (Placed.Count == 0) return;
        if (axis == Line) ArrangeAlong(axis);
        else ArrangeAcross(axis);
    }

    void ArrangeAlong(int axis)
    {
        var sum = new LayoutSizes();
        foreach (var child in Placed) sum = sum.Add(AskExpanded(child, axis));
        var (min, preferred, flexible) = sum;
        var room = Inner[axis] - _spacing * (Placed.Count - 1);
        // How far children grow from Min to Preferred: with sums 40 and 100 and a room of 70 it is
        // 0.5. Below 40 it stays 0 and the children overflow; equal sums would divide by zero,
        // hence 1.
        var share = preferred > min ? Numbers.Clamp01((room - min) / (preferred - min)) : 1;
        var left = MathF.Max(0, room - preferred);
        var at = axis == 0 ? Padding.Left : Padding.Top;
        // Only without flexible children does spare room shift the row; otherwise they use it up:
        // 60 spare at weights 1 and 2 gives 20 and 40.
        if (flexible == 0) at += left * (axis == 0 ? AlignAlong(0) : 1 - AlignAlong(1));
        foreach (var child in Placed)
        {
            var asked = AskExpanded(child, axis);
            var size = asked.Min + (asked.Preferred - asked.Min) * share;
            if (flexible > 0) size += left * asked.Flexible / flexible;
            GiveFromStart(child, axis, at, size);
            at += size + _spacing;
        }
    }

    void ArrangeAcross(int axis)
    {
        var room = Inner[axis];
        foreach (var child in Placed)
        {
            var asked = AskExpanded(child, axis);
            // Math.Clamp throws if Min exceeds Preferred, so an inflexible child must not ask for
            // that.
            var size = asked.Flexible > 0 ? MathF.Max(room, asked.Min) : Math.Clamp(room, asked.Min, asked.Preferred);
            var before = (room - size) * (axis == 0 ? AlignAlong(0) : 1 - AlignAlong(1));
            GiveFromStart(child, axis, before + (axis == 0 ? Padding.Left : Padding.Top), size);
        }
    }

    /// <summary>
    /// Raises a weight to at least 1, so a child with 0 joins in while one with 3 keeps its 3.
    /// </summary>
    LayoutSizes AskExpanded(RectTransform child, int axis)
    {
        var asked = Ask(child, axis);
        return (axis == 0 ? _expandsWidth : _expandsHeight) ? asked with { Flexible = MathF.Max(1, asked.Flexible) } : asked;
    }
}

public class HorizontalLayout : LineLayout
{
    protected override int Line => 0;
}

public class VerticalLayout : LineLayout
{
    protected override int Line => 1;
}
