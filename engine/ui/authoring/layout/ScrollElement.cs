/*
 * Turns an object into a masked scroll view with two children: a content column that grows with
 * its rows, and a bar with a handle at the right edge. Both are built completely before SetParts
 * joins them to the view.
 */
namespace Keel;

/// <summary>
/// <c>scroll: 6</c>: a list that scrolls. Its rows are children of its "/Content"; the number is the gap between them.
/// </summary>
[NeedsTransform(typeof(RectTransform))]
sealed class ScrollElement : Element
{
    const float BarWidth = 12;

    [Authored] float _gap;
    [Authored] Padding _room;
    [Authored(Default = "track")] BoxStyle _track = null!;
    [Authored(Default = "knob")] BoxStyle _knob = null!;

    public override void Build(SceneObject target)
    {
        target.Add<Mask>();
        var view = target.Add<ScrollView>();

        // Anchors and pivot lie on the top edge, so the content's height extends downwards as rows
        // are added.
        var content = Ui.AddPart(target, "Content");
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new(0, 1), new(1, 1), new(0.5f, 1));
        // Keeps 16 free on the right: 12 for the bar and 4 between it and the rows.
        content.SetOffsets(new(0, 0), new(-BarWidth - 4, 0));
        var column = content.SceneObject.Add<VerticalLayout>();
        (column.Spacing, column.Padding, column.ExpandsWidth) = (_gap, _room, true);
        content.SceneObject.Add<ContentFitter>().Height = Fit.Preferred;

        var bar = Ui.AddPart(target, "Bar");
        (bar.AnchorMin, bar.AnchorMax) = (new(1, 0), new(1, 1));
        bar.SetOffsets(new(-BarWidth, 2), new(-2, -2));
        bar.SceneObject.Add<Image>().Style = _track;
        var handle = Ui.AddPart(bar.SceneObject, "Handle");
        handle.Stretch();
        var grip = handle.SceneObject.Add<Image>();
        grip.Style = _knob;
        // The bar takes no part in keyboard or pad navigation, so moving the selection passes it
        // by.
        var scrollbar = bar.SceneObject.Add<Scrollbar>();
        (scrollbar.Handle, scrollbar.TargetGraphic, scrollbar.Navigation) = (handle, grip, new(NavigationMode.None));

        view.SetParts(content, scrollbar);
    }
}
