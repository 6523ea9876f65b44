namespace WrackleGame;

/// <summary>The quick save; without any save by hand the player names the first.</summary>
public sealed class SaveHelper : UiElement
{
    [Authored] SaveAsWindow _saveAsWindow = null!;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(Save);

    public void Save()
    {
        if (Session.Profile?.ActiveRun is not { } run) return;
        if (!run.IsNamed) SaveTexts.ShowDialog(SaveFault.Unnamed);
        else if (run.TryGetLastSave(out _)) run.QuickSave();
        else OpenSaveWindow();
    }

    void OpenSaveWindow()
    {
        if (SceneObject.ActiveInHierarchy || GameManager.UIManager?.DisplayPanel(PanelID.GameMenu) == true)
            _saveAsWindow.Enable();
    }
}
