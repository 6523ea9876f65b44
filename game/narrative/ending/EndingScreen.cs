using System.Collections;

namespace WrackleGame;

/// <summary>
/// Shows the ending's pictures as its timeline calls for them, each with its caption, and leads back to the menu.
/// </summary>
public sealed class EndingScreen : UiElement
{
    const string PictureMark = "picture", CaptionMark = "caption", CurtainMark = "curtain";

    [Authored] Timeline _timeline = null!;
    [Authored] EndingPicture[] _pictures = [];
    /// <summary>At first as white as the light that the town faded into.</summary>
    [Authored] Graphic _cover = null!;
    [Authored] CanvasGroup _caption = null!;
    [Authored] Label _captionText = null!;
    [Authored] Button _mainMenuButton = null!;
    /// <summary>None where the ending is only looked at.</summary>
    [Authored] GameFinishedAchievements? _achievements;
    [Authored] float _fadeInDuration = 1.6f, _fadeOutDuration = 0.7f;

    int _shown = -1;

    protected override void OnCreated()
    {
        _mainMenuButton.Clicked.Add(LoadingScreen.LoadMainMenu);
        _timeline.MarkReached.Add(OnMark);
        // The town was left paused.
        Clock.TimeScale = 1;
    }

    protected override void OnStarted() => _achievements.OrNull()?.Trigger();

    void OnMark(string mark)
    {
        switch (mark)
        {
            case PictureMark:
                if (_shown >= 0) _pictures[_shown].SceneObject.SetActive(false);
                _pictures[++_shown].SceneObject.SetActive(true);
                _caption.Alpha = 0;
                StopAllRoutines();
                StartRoutine(FadeCover(0, _fadeInDuration));
                break;
            case CaptionMark:
                _captionText.Term = _pictures[_shown].Caption;
                StartRoutine(
                    Tweener.TweenRoutine(_fadeOutDuration, Easing.SineOut, true, new CanvasGroupAlphaTweener(_caption, 1)));
                break;
            case CurtainMark:
                _cover.Color = Color.Black with { A = 0 };
                StartRoutine(FadeCover(1, _fadeOutDuration));
                break;
        }
    }

    IEnumerator FadeCover(float alpha, float duration) =>
        Tweener.TweenRoutine(duration, Easing.SineInOut, true, new ImageAlphaTweener(_cover, alpha));
}
