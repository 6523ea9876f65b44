namespace WrackleGame;

/// <summary>Presses the game menu's quick-save button from outside, wherever the menu itself could be opened.</summary>
public sealed class QuickSaveKey : SceneBehaviour
{
    protected override void OnFrame()
    {
        if (!WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Quicksave) || GameManager.UIManager is not { } ui) return;
        var isBusy = !ui.HasRoomForGameMenu && !ui.IsPanelOpen(PanelID.GameMenu);
        // A window that asks for a text is answered first. Any other field is typed into while the game goes on.
        var isAsked = UIManager.State == UIState.Typing && UIManager.Mode != UIState.Typing;
        if (isBusy || isAsked || !PopUpDialog.CanPopup) return;
        EventSystem.Current?.Selected.OrNull()?.Get<InputField>().OrNull()?.ApplyText();
        if (ui.TryGetPanel(PanelID.GameMenu, out var menu)) menu.GetInChildren<SaveHelper>(includeInactive: true)?.Save();
    }
}
