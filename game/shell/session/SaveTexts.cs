namespace WrackleGame;

/// <summary>What the player reads about his saves.</summary>
public static class SaveTexts
{
    public static string Reason(this SaveFault fault)
    {
        var reason = Texts.Get($"SaveFault_{fault}");
        return fault.IsFailure() && Session.Profile?.ActiveRun is { Saves.Count: > 0 }
            ? $"{reason} {Texts.Get("SaveFault_LastIsKept")}" : reason;
    }

    /// <summary>It was tried and went wrong, and not merely refused.</summary>
    public static bool IsFailure(this SaveFault fault) => fault >= SaveFault.Failed;

    public static SaveFault FaultOf(Exception? error) => FileFaults.Of(error) switch
    {
        FileFault.DiskFull => SaveFault.DiskFull,
        FileFault.ReadOnly => SaveFault.ReadOnly,
        _ => error is DirectoryNotFoundException ? SaveFault.FolderMissing : SaveFault.Failed,
    };

    /// <summary>Why a file could not be written or deleted.</summary>
    public static string Reason(Exception error) =>
        FileFaults.Of(error) is var fault and not FileFault.Other ? new TermRef($"FileFault_{fault}").Text : error.Message;

    /// <summary>Beside a save that can't be loaded.</summary>
    public static TermRef Reason(this SaveProblem problem) => new($"SaveProblem_{problem}");

    /// <summary>As the player's system writes it, if the game has the letters for that.</summary>
    public static string ToLocalText(this DateTime timeStamp)
    {
        var time = timeStamp.ToLocalTime();
        var text = time.ToString("g", Texts.SystemCulture);
        return Fonts.CanWrite(text) ? text : time.ToString("g", Texts.Language.Culture);
    }

    public static void ShowDialog(SaveFault fault)
    {
        if (GameSettings.Instance?.UISettings.SaveFailedDialogProperties is not { } dialog) return;
        if (PopUpDialog.Instance?.TryOpenPopUpDialog(dialog, fault.Reason()) == false)
            PopUpDialog.Instance.QueuePopUp(dialog, fault.Reason());
    }
}
