using System.Collections;

namespace WrackleGame;

/// <summary>The story is over: the sea fades into the ending.</summary>
public sealed class GameEndPanel : PausingPanel
{
    public const string EndingScene = "_03_Ending";

    [Authored] Graphic _image = null!;
    [Authored] float _duration = 1;

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (id == ID && IsOpen()) return true;
        if (!base.Open(id, context)) return false;
        Arrival.Record();
        // Not on this panel: the scene it belongs to goes on the way.
        Routines.Start(LoadEnding());
        return true;
    }

    // The talk that opened this panel brings the HUD back as it ends.
    protected override void OnLateFrame() => GameManager.UIManager?.SetUILayersActive(UIElementsLayer.PlayLayers, false);

    IEnumerator LoadEnding()
    {
        _image.Color = _image.Color with { A = 0 };
        yield return Tweener.TweenRoutine(_duration, Easing.Linear, true, new ImageAlphaTweener(_image, 1));
        // Whoever would rather stay than lose something can make room on the disk before he answers.
        for (var isLeaving = false; !isLeaving;)
        {
            Session.SaveAndThen(() => isLeaving = true);
            do yield return null;
            while (!isLeaving && !PopUpDialog.CanPopup);
        }
        WrackleSaveTask.FinishRunning();
        // In place of the town and not beside it: each has its own input and dialogs, of which there can be only one.
        Scenes.Load(EndingScene);
    }
}
