namespace WrackleGame;

/// <summary>
/// The quick save: over the last save by hand, or a first one. It asks before it writes over another attempt, or over
/// what the player named himself.
/// </summary>
public sealed class SaveHelper : UiElement
{
    [Authored] SaveAsWindow _saveAsWindow = null!;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(Save);

    public void Save()
    {
        if (Session.Profile?.ActiveRun is not { } run) return;
        if (!run.IsNamed) SaveTexts.ShowDialog(SaveFault.Unnamed);
        else if (!run.TryGetLastSave(out var save)) OpenSaveWindow();
        else if (run.IsForQuickSaves(save)) run.Save(save, isQuick: true);
        else SaveAsWindow.AskToOverwrite(save, isQuick: true);
    }

    void OpenSaveWindow()
    {
        if (SceneObject.ActiveInHierarchy || GameManager.UIManager?.DisplayPanel(PanelID.GameMenu) == true)
            _saveAsWindow.Enable();
    }
}
