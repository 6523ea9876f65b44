namespace WrackleGame;

/// <summary>A window that fills the screen, with a heading of its own above its tabs.</summary>
public sealed class FullscreenPanelContainer : PanelContainer
{
    [Authored] Label? _title;
    [Authored] RectTransform? _yieldingPart;

    Vector2? _usualCorner;

    [OnlyAlive] public override RectTransform? YieldingPart => _yieldingPart.OrNull();

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (!base.Open(id, context)) return false;
        if (_title.Exists() && OpenPanel.Exists()) _title.Term = OpenPanel.Title;
        return true;
    }

    protected override void KeepClearOfTalk(Panel panel, float foot)
    {
        var margin = -panel.RectTransform.OffsetMax.Y;
        if (YieldingPart is { } part)
        {
            var usual = _usualCorner ??= part.OffsetMin;
            part.OffsetMin = usual with { Y = MathF.Max(usual.Y, foot - margin) };
            return;
        }
        foot = MathF.Max(margin, foot);
        if (panel.RectTransform.OffsetMin.Y != foot) panel.RectTransform.OffsetMin = new(margin, foot);
    }
}
