namespace WrackleGame;

/// <summary>The quick save. It never asks: it has files of its own.</summary>
public sealed class SaveHelper : UiElement
{
    protected override void OnCreated() => Get<Button>()!.Clicked.Add(Save);

    public static void Save() => Session.Profile?.ActiveRun?.QuickSave();
}
