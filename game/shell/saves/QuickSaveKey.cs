namespace WrackleGame;

/// <summary>Presses the game menu's quick-save button from outside, wherever the menu itself could be opened.</summary>
public sealed class QuickSaveKey : SceneBehaviour
{
    protected override void OnFrame()
    {
        if (!WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Quicksave) || GameManager.UIManager is not { } ui) return;
        var isBusy = !ui.HasRoomForGameMenu && !ui.IsPanelOpen(PanelID.GameMenu);
        if (isBusy || UIManager.State == UIState.Typing || !PopUpDialog.CanPopup) return;
        if (ui.TryGetPanel(PanelID.GameMenu, out var menu)) menu.GetInChildren<SaveHelper>(includeInactive: true)?.Save();
    }
}
