namespace WrackleGame;

/// <summary>In the start scene: waits for the player and his settings, then opens the menu.</summary>
public sealed class MainMenuLoader : Component
{
    bool _waitingForSession = true;

    protected override void OnFrame()
    {
        if (!_waitingForSession || !Session.IsReady) return;
        _waitingForSession = false;
        LoadingScreen.LoadScene("_01_MainMenu");
    }
}
