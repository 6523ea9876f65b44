namespace WrackleGame;

// What is still open in the plan: Apply asks about it, and so does time before it runs on.
public sealed partial class MoveBuildableCursorProperties
{
    /// <summary>In the order in which the player is asked about them.</summary>
    public enum OpenEnd { None, Hands, Store, Cables }

    [Authored] DialogProperties _exitPanelProperties = null!;
    [Authored] TermRef _unplacedText, _openCableText, _cutOffText;

    public static bool HasStoredBuildings => Town.ReturnStoredBuildablesCount(onlyBuildings: true) > 0;

    /// <summary>Stored walkways and poles may wait for another day; buildings may not.</summary>
    public OpenEnd FindOpenEnd() =>
        BlocksApply ? OpenEnd.Hands
        : HasStoredBuildings ? OpenEnd.Store
        : FindCutOff().Count > 0 ? OpenEnd.Cables
        : OpenEnd.None;

    /// <summary>The text with the names of what is no longer joined to the heart.</summary>
    public string NameCutOff(string text) => FillIn(text, FindCutOff().Select(connector => connector.Name));

    // Whoever lets time run ends the plan, and with it the way back.
    void OnSpeedChanged(GameEvent? gameEvent)
    {
        if (!GameSpeedManager.IsRunning) return;
        var isAsked = FindOpenEnd() != OpenEnd.None
            && PopUpDialog.Instance?.TryOpenPopUpDialog(_exitPanelProperties, DescribeOpenEnds(), OnExitAnswered) == true;
        if (!isAsked) OnExitAnswered(isSure: true);
    }

    void OnExitAnswered(bool isSure)
    {
        if (isSure) End(cancelled: true);
        else GameSpeedManager.SetFlag(GameSpeedFlags.Tool, true);
    }

    string DescribeOpenEnds()
    {
        List<string> lines = [];
        var unplaced = FindUnplaced();
        if (unplaced.Count > 0) lines.Add(FillIn(_unplacedText.Text, unplaced));
        if (BlocksApply && !IsCarrying) lines.Add(_openCableText.Text);
        if (FindCutOff().Count > 0) lines.Add(NameCutOff(_cutOffText.Text));
        return string.Join("\n", [.. lines, _exitPanelProperties.ReturnMessage()]);
    }

    /// <summary>What is in the store or in the hand.</summary>
    List<string> FindUnplaced()
    {
        List<IPlaceable> kinds =
        [
            .. Town.StoredBuildables.Where(stored => stored.Value.Count > 0).Select(stored => stored.Key),
            .. Town.StoredDecorations.Where(stored => stored.Value.Count > 0).Select(stored => stored.Key),
        ];
        if (_buildablePreviewStrategy is { } carried) kinds.Add(carried.Placeable);
        return kinds.ConvertAll(kind => kind.Name);
    }

    static string FillIn(string text, IEnumerable<string> names) =>
        text.Replace("%NAMES%", string.Join(", ", names.Distinct()), StringComparison.Ordinal);
}
