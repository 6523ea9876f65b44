namespace WrackleGame;

/// <summary>Asks about one save by its name and its day.</summary>
public sealed class SaveDialogProperties : DialogProperties
{
    public string ReturnMessage(SaveInfo save) => ReturnMessage()
        .Replace("%DAY%", save.DayAndHour, StringComparison.OrdinalIgnoreCase)
        .Replace("%SAVENAME%", $"<noparse>{save.Title}</noparse>", StringComparison.OrdinalIgnoreCase);
}
