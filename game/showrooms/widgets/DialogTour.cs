namespace WrackleGame;

/// <summary>A button for every question of the game; those that need a text ask for one.</summary>
public sealed class DialogTour : Component
{
    [Authored] Template _button = null!;

    protected override void OnStarted()
    {
        foreach (var dialog in Assets.All<DialogProperties>().OrderBy(dialog => dialog.Name, StringComparer.Ordinal))
        {
            var button = _button.Root.Instantiate(Transform);
            button.GetInChildren<Label>()!.Text = dialog.Name.Replace('_', ' ');
            button.Get<Button>()!.Clicked.Add(() => Open(dialog));
        }
    }

    static void Open(DialogProperties dialog)
    {
        if (dialog.CharacterLimit > 0) PopUpDialog.Instance?.TryPopUpInput(dialog, "Calm harbour");
        else PopUpDialog.Instance?.TryOpenPopUpDialog(dialog);
    }
}
