namespace WrackleGame;

/// <summary>A window that fills the screen, with a heading of its own above its tabs.</summary>
public sealed class FullscreenPanelContainer : PanelContainer
{
    [Authored] Label? _title;
    [Authored] RectTransform? _yieldingPart;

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
            var border = part.OffsetMin.X;
            part.OffsetMin = new(border, MathF.Max(border, foot - margin));
            return;
        }
        foot = MathF.Max(margin, foot);
        if (panel.RectTransform.OffsetMin.Y != foot) panel.RectTransform.OffsetMin = new(margin, foot);
    }
}
