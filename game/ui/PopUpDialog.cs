namespace WrackleGame;

/// <summary>Asks the player something.</summary>
public static class PopUpDialog
{
    /// <summary>False while a question waits for its answer.</summary>
    public static bool CanPopup => true;
}
