namespace WrackleGame;

public sealed class CommunitySavesOverviewSlot : UiElement
{
    [Authored] Label _name = null!;
    [Authored] Label _date = null!;
    [Authored] Label _extraInfo = null!;
    [Authored] TermRef _extraInfoTerm;

    PlayerRun _run = null!;
    Signal<PlayerRun> _selected = null!;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(() => _selected.Raise(_run));

    public void Show(PlayerRun run, Signal<PlayerRun> selected)
    {
        (_run, _selected) = (run, selected);
        var (saves, autosaves, bytes) = run.ReturnSaveSummary();
        _name.Text = run.CommunityName;
        _date.Text = run.MostRecentSave?.TimeStamp.ToLocalText() ?? "";
        _extraInfo.Text = _extraInfoTerm.Text
            .Replace("%SAVES%", saves.ToString()).Replace("%AUTOSAVES%", autosaves.ToString())
            .Replace("%FILESIZE%", bytes.ToByteString());
    }
}
