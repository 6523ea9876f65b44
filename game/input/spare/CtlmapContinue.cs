namespace WrackleGame;

/// <summary>Any button leads back to the menu.</summary>
public sealed class CtlmapContinue : Component
{
    protected override void OnFrame()
    {
        if (Scenes.Active.Name != GameEndPanel.EndingScene && WrackleInputManager.GetAnyButtonUp()) LoadingScreen.LoadMainMenu();
    }
}
