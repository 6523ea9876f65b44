namespace WrackleGame;

/// <summary>A window that fills the screen, with a heading of its own above its tabs.</summary>
public sealed class FullscreenPanelContainer : PanelContainer
{
    [Authored] Label? _title;

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (!base.Open(id, context)) return false;
        if (_title.Exists() && OpenPanel.Exists()) _title.Term = OpenPanel.Title;
        return true;
    }
}
