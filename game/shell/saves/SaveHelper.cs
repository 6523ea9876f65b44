namespace WrackleGame;

/// <summary>The quick save: over the last save by hand once the player is sure, or a first one.</summary>
public sealed class SaveHelper : UiElement
{
    [Authored] SaveAsWindow _saveAsWindow = null!;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(Save);

    public void Save()
    {
        if (Session.Profile?.ActiveRun is not { } run) return;
        if (run.TryGetLastSave(out var save)) SaveAsWindow.AskToOverwrite(save);
        else _saveAsWindow.Enable();
    }
}
