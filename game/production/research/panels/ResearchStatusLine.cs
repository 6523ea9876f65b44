namespace WrackleGame;

/// <summary>Says how research is going, and why it stands still when it does.</summary>
public sealed class ResearchStatusLine : UiElement
{
    [Authored] Label _text = null!;
    [Authored] TermRef _noStation, _nothingChosen, _working, _noPoints, _night, _switchedOff, _noResearcher,
        _awaitingResearcher;

    (TermRef Term, CommunityResearch.Research? Research) _shown;

    /// <summary>
    /// The node in whose box the line stands. Beside another than the current research the line only names that.
    /// </summary>
    public TechTreeNode? Node { get; set; }

    /// <summary>Why nothing at all can be researched; empty where it can.</summary>
    public string Obstacle => Community.PlayerCommunity!.Research.HasBuiltResearchStation() ? "" : _noStation.Text;

    protected override void OnEnabled()
    {
        _shown = default;
        OnLateFrame();
    }

    protected override void OnLateFrame()
    {
        if (Community.PlayerCommunity?.Research is not { } research) return;
        var status = (ReturnStatus(research), research.CurrentResearch);
        if (status == _shown) return;
        _shown = status;
        _text.Text = _shown.Term.Text.Replace("%NAME%", _shown.Research?.Name);
    }

    TermRef ReturnStatus(CommunityResearch research)
    {
        if (!research.HasBuiltResearchStation()) return _noStation;
        if (!research.IsResearching()) return _nothingChosen;
        var isAboutAnother = Node is not null && !research.IsCurrentResearch(Node);
        if (isAboutAnother || research.GetActiveResearchStationCount() > 0) return _working;
        if (!research.ResearchStations.Exists(static station => station.IsEnabled())) return _switchedOff;
        if (!research.HasPoints) return _noPoints;
        if (!TimeManager.ReturnIsDayTime()) return _night;
        return research.ResearchProject is { IsNobodysDuty: true } ? _noResearcher : _awaitingResearcher;
    }
}
