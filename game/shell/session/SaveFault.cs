namespace WrackleGame;

/// <summary>Why there is no new save.</summary>
public enum SaveFault
{
    None,
    /// <summary>Another save is being written.</summary>
    Busy,
    /// <summary>The last one was finished a moment ago.</summary>
    TooSoon,
    /// <summary>No game is running, or it is still loading.</summary>
    Loading,
    /// <summary>The town has no name yet and so no folder.</summary>
    Unnamed,
    /// <summary>The name can't be that of a file.</summary>
    BadName,
    /// <summary>The disk is full, or something went wrong on the way; the old file is untouched.</summary>
    Failed,
}

/// <summary>What the player reads about his saves.</summary>
public static class SaveTexts
{
    public static TermRef Reason(this SaveFault fault) => new($"SaveFault_{fault}");

    /// <summary>Beside a save that can't be loaded.</summary>
    public static TermRef Reason(this SaveProblem problem) => new($"SaveProblem_{problem}");

    public static void ShowDialog(SaveFault fault)
    {
        if (GameSettings.Instance?.UISettings.SaveFailedDialogProperties is not { } dialog) return;
        if (PopUpDialog.Instance?.TryOpenPopUpDialog(dialog, fault.Reason().Text) == false)
            PopUpDialog.Instance.QueuePopUp(dialog);
    }
}
