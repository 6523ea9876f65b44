using System.Collections;

namespace WrackleGame;

/// <summary>The town is lost.</summary>
public sealed class GameOverPanel : Panel
{
    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (!base.Open(id, context)) return false;
        GameManager.UIManager?.PauseGame(UIState.Paused);
        return true;
    }
}
