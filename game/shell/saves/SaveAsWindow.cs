namespace WrackleGame;

/// <summary>Saves the running town, under a new name or over one of its saves.</summary>
public sealed class SaveAsWindow : PauseMenuWindow
{
    [Authored] ChildBehaviourCache<SaveAsSlot> _slots = null!;
    [Authored] Button _newSave = null!;

    static PlayerRun? Run => Session.Profile?.ActiveRun;

    protected override void OnCreated()
    {
        base.OnCreated();
        _newSave.Clicked.Add(CreateNewSave);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Session.Profile?.FindSaves();
        _slots.Reset();
        foreach (var save in Run?.Saves ?? [])
            if (save.Type == SaveType.Manual) _slots.Get(active: true).Show(save);
        _slots.Trim();
        foreach (var change in SaveEvent.Types) GameEventDispatcher.AddListener(change, OnSavesChanged);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var change in SaveEvent.Types) GameEventDispatcher.RemoveListener(change, OnSavesChanged);
    }

    // The save is made: the player's business here is done. The game's own may reach the disk at any moment.
    void OnSavesChanged(GameEvent? gameEvent)
    {
        if (gameEvent is SaveEvent { Save.Type: SaveType.Manual }) Disable();
    }

    public void CreateNewSave()
    {
        if (GameSettings.Instance?.UISettings.InputSaveName is not { } question) return;
        PopUpDialog.Instance?.TryPopUpInput(question, ReturnFreeName(), (name, isSure) =>
        {
            if (!isSure || Run is not { } run) return;
            if (run.TryGetSave(out var known, SaveNames.Clean(name))) AskToOverwrite(known);
            else run.Save(name, SaveType.Manual);
        });
    }

    /// <summary>The town's, numbered from the second save on: nobody has to type one.</summary>
    static string ReturnFreeName()
    {
        var town = Community.PlayerCommunity?.Name ?? "";
        var name = town;
        for (var number = 2; Run is { } run && run.TryGetSave(out _, name); number++) name = $"{town} {number}";
        return name;
    }

    public static void AskToOverwrite(SaveInfo save)
    {
        if (GameSettings.Instance?.UISettings.OverwriteSaveProperties is not { } question) return;
        PopUpDialog.Instance?.TryOpenPopUpDialog(question, question.ReturnMessage(save), isSure =>
        {
            if (isSure) Run?.Save(save);
        });
    }
}

/// <summary>Clicked, it is written over once the player is sure.</summary>
public sealed class SaveAsSlot : SaveSlot
{
    protected override void OnCreated() => Get<Button>()!.Clicked.Add(() => SaveAsWindow.AskToOverwrite(Save));
}
