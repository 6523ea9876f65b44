namespace WrackleGame;

/// <summary>
/// Holds a timeline at its waiting marks until the player goes on: by a button in the ending, elsewhere by a key.
/// </summary>
public sealed class TimelineInteractionHandler : Component
{
    const string WaitMark = "wait";

    [Authored] Timeline _director = null!;
    [Authored] Key _continueKey = Key.L;
    [Authored] Button _touchContinue = null!;

    bool _waitingForInput;

    bool IsEnding => SceneObject.Scene?.Name == GameEndPanel.EndingScene;

    protected override void OnCreated()
    {
        _touchContinue.Clicked.Add(Resume);
        _director.MarkReached.Add(mark =>
        {
            if (mark == WaitMark) PauseAndWait();
        });
    }

    protected override void OnFrame()
    {
        if (_waitingForInput && !IsEnding && Keyboard.WentDown(_continueKey)) Resume();
    }

    public void PauseAndWait()
    {
        _director.Pause();
        _waitingForInput = true;
        if (!IsEnding) return;
        _touchContinue.SceneObject.SetActive(true);
        _touchContinue.GetInChildren<Label>()!.Text = DialoguePanel.TutorialActionText("继续 ›", "繼續 ›", "Ending_Continue");
        // A gamepad has nothing else to press.
        _touchContinue.Select();
    }

    public void Resume()
    {
        if (!_waitingForInput) return;
        _waitingForInput = false;
        _touchContinue.SceneObject.SetActive(false);
        _director.Resume();
    }
}
