namespace WrackleGame;

/// <summary>Saves wherever the player is, also while he types: that stays as it is.</summary>
public sealed class QuickSaveKey : SceneBehaviour
{
    protected override void OnFrame()
    {
        if (!WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Quicksave)) return;
        if (LoadingScreen.IsLoading) return;
        // Whether to load or delete a save may be in question, and this would write over that very one.
        if (PopUpDialog.AwaitsDecision) SaveNotice.Refuse(new("Save_AnswerFirst"));
        else if (!Session.IsTownAtStake) SaveNotice.Refuse(new("Save_NobodyAboard"));
        else if (GameManager.UIManager?.IsPanelOpen(PanelID.TownNamingPanel) == true)
            Scenes.FindFirst<TownNamingPanel>().OrNull()?.SayWhyNotSaved();
        else
        {
            EventSystem.Current?.Selected.OrNull()?.Get<InputField>().OrNull()?.ApplyText();
            SaveHelper.Save();
        }
    }
}
