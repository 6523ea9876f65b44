using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The radio shack: it reports that voices are waiting, or why none are.</summary>
public sealed class Radio : BuildableExtendableBase, ITextParameters
{
    [Authored] AgentProfile[] _specialists = [];

    PlaceableAlertProperties? _malfunction;
    Quest? _blockingQuest;

    public IReadOnlyList<AgentProfile> Specialists => _specialists;

    protected override void OnLateFrame()
    {
        if (!Buildable.Exists() || GameSettings.Installed?.GameplaySettings is not { } settings) return;
        var radio = GameManager.RadioMessagesManager;
        Quest? blocking = null;
        var alert = Buildable.BuildPhase != BuildPhase.Finished ? null
            : radio.IsReceivingRadioSignals ? settings.RadioReceivingAlert
            : WorldManager.GameMode == GameMode.Classic ? settings.RadioNobodyAlert
            : WorldManager.HasEndTile ? settings.RadioEndTileAlert
            : TryGetBlockingQuest(out blocking, radio) ? settings.RadioBlockedAlert
            : settings.RadioMoveEastAlert;
        SetBlockingQuest(blocking);
        ShowAlert(alert);
    }

    protected override void OnDestroyed() => SetBlockingQuest(null);

    public string? GetParameterValue(string name) =>
        name == "BLOCKING_QUEST_NAME" ? _blockingQuest?.Properties.QuestTitle.ToString() : null;

    static bool TryGetBlockingQuest([NotNullWhen(true)] out Quest? quest, RadioMessagesManager radio)
    {
        if (!radio.TryGetActiveRadioMessageQuest(out quest) && WorldManager.TryReturnWorldTileSpawningBlocker(out var blocker))
            quest = blocker.QuestObjective?.Quest;
        // Whoever is to be fetched from the last tile holds up the callers, but not yet the sea.
        quest ??= WorldManager.SpawningBlockers.Find(static active => active.BlocksRadioMessages())?.QuestObjective?.Quest;
        // Before the story has come to the first signal, sailing on brings no voices.
        if (GameSettings.Instance!.GameplaySettings.RadioQuest is { } first && !StoryManager.IsQuestCompleted(first))
            quest ??= StoryManager.MainQuest;
        return quest is not null;
    }

    void ShowAlert(PlaceableAlertProperties? alert)
    {
        if (alert == _malfunction) return;
        if (_malfunction is not null) SetMalfunction(_malfunction, holds: false);
        _malfunction = alert;
        if (alert is not null) SetMalfunction(alert, holds: true);
    }

    void SetBlockingQuest(Quest? quest)
    {
        if (quest is not null && _blockingQuest is null) Texts.AddProvider(this);
        else if (quest is null && _blockingQuest is not null) Texts.RemoveProvider(this);
        _blockingQuest = quest;
    }
}
