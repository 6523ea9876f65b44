namespace WrackleGame;

/// <summary>Asks about one save by its name, and by its day and hour: several can have almost the same name.</summary>
public sealed class SaveDialogProperties : DialogProperties
{
    public string ReturnMessage(SaveInfo save) => ReturnMessage()
        .Replace("%WAY%", WayTo(save).Text, StringComparison.OrdinalIgnoreCase)
        .Replace("%FROMDAY%", FromDay(save), StringComparison.OrdinalIgnoreCase)
        .Replace("%LASTDAY%", FromDay(Session.Profile?.ActiveRun?.LastKept), StringComparison.OrdinalIgnoreCase)
        .Replace("%SAVENAME%", $"<noparse>{save.Title}</noparse>", StringComparison.OrdinalIgnoreCase);

    static TermRef WayTo(SaveInfo save) => new(save.IsAhead ? "Save_GoAhead"
        : Session.Profile?.ActiveRun?.HasInPast(save) == true ? "Save_GoBack"
        : "Save_GoAside");

    /// <summary>Nobody knows the day of a damaged one.</summary>
    static string FromDay(SaveInfo? save) => save is not { Day: > 0 } ? ""
        : " " + new TermRef("Save_FromDay").Text.Replace("%DAY%", save.DayAndHour, StringComparison.Ordinal);
}
