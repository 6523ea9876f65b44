namespace Keel;

/// <summary><c>free: true</c>: stands where it is pinned, though its parent lays out its children.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class FreeElement : Element
{
    [Authored] bool _isFree = true;

    public override void Build(SceneObject target) => Ui.Need<LayoutElement>(target).IgnoresLayout = _isFree;
}
