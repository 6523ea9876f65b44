namespace WrackleGame;

/// <summary>Any button leads back to the menu.</summary>
public sealed class CtlmapContinue : Component
{
    protected override void OnFrame()
    {
        if (Scenes.Active.Name != "_03_Ending" && WrackleInputManager.GetAnyButtonUp()) LoadingScreen.LoadMainMenu();
    }
}
