namespace WrackleGame;

/// <summary>Saves wherever the player is, also while he types.</summary>
public sealed class QuickSaveKey : SceneBehaviour
{
    protected override void OnFrame()
    {
        if (WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Quicksave) && !LoadingScreen.IsLoading) SaveHelper.Save();
    }
}
