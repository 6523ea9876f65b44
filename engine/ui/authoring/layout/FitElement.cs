namespace Keel;

/// <summary><c>fit: Height</c>: as large as the content; <c>fit: Both 300</c>: but no wider than that.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class FitElement : Element
{
    enum Sides { Width = 1, Height = 2, Both = 3 }

    [Authored] Sides _sides = Sides.Both;
    [Authored] float _maxWidth;

    public override void Build(SceneObject target)
    {
        var fitter = Ui.Need<ContentFitter>(target);
        fitter.MaxWidth = _maxWidth;
        if ((_sides & Sides.Width) != 0) fitter.Width = Fit.Preferred;
        if ((_sides & Sides.Height) != 0) fitter.Height = Fit.Preferred;
    }
}
