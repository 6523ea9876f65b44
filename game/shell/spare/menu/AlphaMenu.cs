namespace WrackleGame;

/// <summary>A boot menu that nobody sees: it hides itself and goes on to the main menu as soon as the player is known.</summary>
public sealed class AlphaMenu : UiElement
{
    protected override void OnStarted()
    {
        var group = this.GetOrAddComponent<CanvasGroup>();
        group.Alpha = 0;
        group.Interactable = group.CatchesPointer = false;
    }

    protected override void OnFrame()
    {
        if (!Session.IsReady) return;
        Enabled = false;
        LoadingScreen.LoadMainMenu();
    }
}
