namespace WrackleGame;

// Whoever lets time run ends the plan, and with it the way back. While something has no place yet, he is asked first.
public sealed partial class MoveBuildableCursorProperties
{
    [Authored] DialogProperties _exitPanelProperties = null!;
    /// <summary>With %NAMES%.</summary>
    [Authored] TermRef _unplacedText;

    /// <summary>Stored walkways and poles may wait for another day; buildings may not.</summary>
    public static bool HasStoredBuildings => Town.ReturnStoredBuildablesCount(onlyBuildings: true) > 0;

    void OnSpeedChanged(GameEvent? gameEvent)
    {
        if (!GameSpeedManager.IsRunning) return;
        var isAsked = (IsCarrying || HasStoredBuildings)
            && PopUpDialog.Instance?.TryOpenPopUpDialog(_exitPanelProperties, DescribeUnplaced(), OnExitAnswered) == true;
        if (!isAsked) OnExitAnswered(isSure: true);
    }

    void OnExitAnswered(bool isSure)
    {
        if (isSure) End(cancelled: true);
        else GameSpeedManager.SetFlag(GameSpeedFlags.Tool, true);
    }

    string DescribeUnplaced()
    {
        List<IPlaceable> kinds =
        [
            .. Town.StoredBuildables.Where(stored => stored.Value.Count > 0).Select(stored => stored.Key),
            .. Town.StoredDecorations.Where(stored => stored.Value.Count > 0).Select(stored => stored.Key),
        ];
        if (_buildablePreviewStrategy is { } carried) kinds.Add(carried.Placeable);
        var names = string.Join(", ", kinds.Select(kind => kind.Name).Distinct());
        var unplaced = _unplacedText.Text.Replace("%NAMES%", names, StringComparison.Ordinal);
        return $"{unplaced}\n{_exitPanelProperties.ReturnMessage()}";
    }
}
