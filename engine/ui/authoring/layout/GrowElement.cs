namespace Keel;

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
