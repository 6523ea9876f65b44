namespace WrackleGame;

/// <summary>Saves wherever the player is, also while he types: that stays as it is.</summary>
public sealed class QuickSaveKey : SceneBehaviour
{
    protected override void OnFrame()
    {
        if (!WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Quicksave) || LoadingScreen.IsLoading) return;
        EventSystem.Current?.Selected.OrNull()?.Get<InputField>().OrNull()?.ApplyText();
        SaveHelper.Save();
    }
}
