namespace WrackleGame;

/// <summary>The last picture: it comes out of the light that the town faded into, and leads back to the menu.</summary>
public sealed class EndingScreen : UiElement
{
    [Authored] Graphic _cover = null!;
    [Authored] float _duration = 3;
    [Authored] Button _mainMenuButton = null!;

    protected override void OnCreated() => _mainMenuButton.Clicked.Add(LoadingScreen.LoadMainMenu);

    protected override void OnStarted() =>
        StartRoutine(Tweener.TweenRoutine(_duration, Easing.SineOut, true, new ImageAlphaTweener(_cover, 0)));
}
