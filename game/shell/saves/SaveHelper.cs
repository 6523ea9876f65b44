namespace WrackleGame;

/// <summary>
/// The quick save: over the last save by hand, or a first one. It asks once before it writes over one that the player made.
/// </summary>
public sealed class SaveHelper : UiElement
{
    [Authored] SaveAsWindow _saveAsWindow = null!;

    SaveInfo? _cachedSave;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(Save);

    public void Save()
    {
        if (Session.Profile?.ActiveRun is not { } run) return;
        if (!run.TryGetLastSave(out var save)) OpenSaveWindow();
        else if (save == _cachedSave || run.WasNamedByGame(save)) run.Save(save);
        else SaveAsWindow.AskToOverwrite(save, confirmed: () => _cachedSave = save);
    }

    void OpenSaveWindow()
    {
        if (SceneObject.ActiveInHierarchy || GameManager.UIManager?.DisplayPanel(PanelID.GameMenu) == true)
            _saveAsWindow.Enable();
    }
}
