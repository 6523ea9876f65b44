using System.Collections;

namespace WrackleGame;

/// <summary>The story is over: the sea fades into the ending.</summary>
public sealed class GameEndPanel : Panel
{
    [Authored] Graphic _image = null!;
    [Authored] float _duration = 1;

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (!base.Open(id, context)) return false;
        GameManager.UIManager?.PauseGame(UIState.Paused);
        // Not on this panel: the scene it belongs to goes on the way.
        Routines.Start(LoadEnding());
        return true;
    }

    IEnumerator LoadEnding()
    {
        yield return Tweener.TweenRoutine(_duration, Easing.Linear, true, new ImageAlphaTweener(_image, 1));
        var before = Scenes.Active;
        Scenes.Active = Scenes.Load("_03_Ending", additive: true);
        yield return null;
        Scenes.Unload(before);
    }
}
