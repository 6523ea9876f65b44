namespace WrackleGame;

/// <summary>Asks about one save by its name, and by its day and hour: several can have almost the same name.</summary>
public sealed class SaveDialogProperties : DialogProperties
{
    public string ReturnMessage(SaveInfo save) => ReturnMessage()
        .Replace("%FROMDAY%", FromDay(save), StringComparison.OrdinalIgnoreCase)
        .Replace("%SAVENAME%", $"<noparse>{save.Name}</noparse>", StringComparison.OrdinalIgnoreCase);

    /// <summary>Nobody knows the day of a damaged one.</summary>
    static string FromDay(SaveInfo save) => save.Day == 0 ? ""
        : " " + new TermRef("Save_FromDay").Text.Replace("%DAY%", save.DayAndHour, StringComparison.Ordinal);
}
