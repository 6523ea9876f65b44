namespace WrackleGame;

/// <summary>The saves of one town, newest first.</summary>
public sealed class CommunitySaveGroupOverview : UiElement, ICancelable
{
    [Authored] ChildBehaviourCache<CommunitySaveGroupOverviewSlot> _slots = null!;
    [Authored] Label _communityName = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] Button _backButton = null!;
    [Authored] CtlmapAction _selectAction = new(CtlmapConsts.Action.UISubmit, new("Hint_Choose"))
    {
        InfoBarFlags = InputFlags.Joystick,
    };
    [Authored] CtlmapAction _removeAction = new(CtlmapConsts.Action.Button_X, new("UI_Remove"))
    {
        InfoBarFlags = InputFlags.Joystick,
    };
    /// <summary>The hint alone: the window itself answers "cancel".</summary>
    [Authored] CtlmapAction _backAction = new(CtlmapConsts.Action.UICancel, new("Hint_Back"))
    {
        InfoBarFlags = InputFlags.Joystick,
    };

    PlayerRun? _run;

    /// <summary>The player goes back to the list of towns.</summary>
    public Signal Closed { get; } = new();

    public void Open(PlayerRun run)
    {
        _run = run;
        SceneObject.SetActive(true);
        _communityName.Text = run.CommunityName;
        Fill(run, clearSelected: true);
    }

    public void Close()
    {
        SceneObject.SetActive(false);
        Closed.Raise();
    }

    public bool TryCancel()
    {
        Close();
        return true;
    }

    public Front Front => Front.Menu;

    protected override void OnCreated() => _backButton.Clicked.Add(Close);

    protected override void OnEnabled()
    {
        foreach (var change in SaveEvent.Types) GameEventDispatcher.AddListener(change, OnSavesChanged);
        UIManager.AddCtlmapActionInfoToContext(this, _selectAction, _removeAction, _backAction);
        WrackleInputManager.PushCancelable(this);
    }

    protected override void OnLateFrame()
    {
        if (!_removeAction.GetButtonUp() || !PopUpDialog.CanPopup) return;
        if (_selectableGroup.TryGetSelectedComponent(_slots.Instances, out var slot)) slot.Remove();
    }

    protected override void OnDisabled()
    {
        foreach (var change in SaveEvent.Types) GameEventDispatcher.RemoveListener(change, OnSavesChanged);
        UIManager.DisableCtlmapActionInfoContext(this);
        WrackleInputManager.RemoveCancelable(this);
    }

    void OnSavesChanged(GameEvent? gameEvent)
    {
        if (_run is not { Saves.Count: > 0 } run)
        {
            Close();
            return;
        }
        Fill(run, clearSelected: false);
        // Whoever tidies up from the oldest stays at the end of the list.
        if (_selectableGroup.Selected is { IsActiveAndEnabled: false }) _selectableGroup.Select(_slots[^1].Get<Button>());
    }

    void Fill(PlayerRun run, bool clearSelected)
    {
        _slots.Reset();
        foreach (var save in run.Saves) _slots.Get(active: true).Show(run, save);
        _slots.Trim();
        _selectableGroup.Initialize(clearSelected);
    }
}

/// <summary>A save of the town. A click loads it; its own small button removes it.</summary>
public sealed class CommunitySaveGroupOverviewSlot : SaveSlot
{
    [Authored] Button _remove = null!;
    [Authored] SaveDialogProperties _incompatibleSaveDialog = null!;
    [Authored] SaveDialogProperties _removeConfirmationDialog = null!;
    [Authored] DialogProperties _removeFailedDialog = null!;

    PlayerRun _run = null!;

    public void Show(PlayerRun run, SaveInfo save)
    {
        _run = run;
        Show(save);
        var (card, isWhole) = (Get<Button>()!, save.FindProblem() == SaveProblem.None);
        // Greyed with its card, nobody could read what is wrong or find the button that removes it.
        card.Transition = isWhole ? LookTransition.Style : LookTransition.None;
        card.Interactable = isWhole;
    }

    protected override void OnCreated()
    {
        Get<Button>()!.Clicked.Add(Load);
        _remove.Clicked.Add(Remove);
    }

    public void Load()
    {
        if (Save.IsIncompatible) Ask(_incompatibleSaveDialog, LoadCurrentSave);
        else LoadCurrentSave(_run, Save);
    }

    void LoadCurrentSave(PlayerRun run, SaveInfo save)
    {
        run.Continue(save);
        // Its file may have been damaged or deleted since it was listed.
        if (!LoadingScreen.IsLoading) Show(_run, Save);
    }

    public void Remove() => Ask(_removeConfirmationDialog, (run, save) => run.RemoveSave(save, TellWhyItStays));

    void TellWhyItStays(Exception error) =>
        PopUpDialog.Instance?.TryOpenPopUpDialog(_removeFailedDialog, SaveTexts.Reason(error));

    // The town may be saved before the answer, which lists the saves anew: this card can then be another save's.
    void Ask(SaveDialogProperties question, Action<PlayerRun, SaveInfo> whenSure)
    {
        var (run, save) = (_run, Save);
        PopUpDialog.Instance?.TryOpenPopUpDialog(question, question.ReturnMessage(save), isSure =>
        {
            if (isSure) whenSure(run, save);
        });
    }
}
