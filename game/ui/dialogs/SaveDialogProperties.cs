namespace WrackleGame;

/// <summary>Asks about one save by its name.</summary>
public sealed class SaveDialogProperties : DialogProperties
{
    public string ReturnMessage(SaveInfo save) =>
        ReturnMessage().Replace("%SAVENAME%", $"<noparse>{save.Title}</noparse>", StringComparison.OrdinalIgnoreCase);
}
