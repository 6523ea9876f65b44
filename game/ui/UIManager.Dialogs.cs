namespace WrackleGame;

/// <summary>The questions that the game's own UI asks.</summary>
public sealed partial class UIManager
{
    public static void PopupExitToMainMenuDialog(DialogProperties properties) => AskBefore(QuitToMainMenu, properties);

    public static void PopupExitToDesktopDialog(DialogProperties properties) => AskBefore(QuitGame, properties);

    static void AskBefore(Action leave, DialogProperties properties) =>
        PopUpDialog.Instance?.TryOpenPopUpDialog(properties, answered: isSure =>
    {
        if (!isSure) return;
        // The question promised that Continue leads back to this moment.
        Session.Profile?.ActiveRun?.EndLook();
        leave();
    });

    static void ShowQueuedPopUps(GameEvent? gameEvent) => PopUpDialog.Instance?.ShowQueuedPopUps();
}
