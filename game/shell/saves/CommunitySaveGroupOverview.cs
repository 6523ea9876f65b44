namespace WrackleGame;

/// <summary>The saves of one town, newest first.</summary>
public sealed class CommunitySaveGroupOverview : UiElement, ICancelable
{
    [Authored] ChildBehaviourCache<CommunitySaveGroupOverviewSlot> _slots = null!;
    [Authored] Label _communityName = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] Button _backButton = null!;
    [Authored] TermRef _load = new("UI_Load"), _choose = new("Hint_Choose");
    [Authored] CtlmapAction _selectAction = new(CtlmapConsts.Action.UISubmit)
    {
        InfoBarFlags = InputFlags.Joystick,
    };
    [Authored] CtlmapAction _removeAction = new(CtlmapConsts.Action.Button_X, new("UI_Remove"))
    {
        InfoBarFlags = InputFlags.Joystick,
    };
    /// <summary>Only the hint.</summary>
    [Authored] CtlmapAction _backAction = new(CtlmapConsts.Action.UICancel, new("Hint_Back"))
    {
        InfoBarFlags = InputFlags.Joystick,
    };

    PlayerRun? _run;

    /// <summary>Back to the towns.</summary>
    public Signal Closed { get; } = new();

    LongList<SaveInfo, CommunitySaveGroupOverviewSlot> List => field ??= new(_slots, (slot, save) => slot.Show(_run!, save));

    public void Open(PlayerRun run)
    {
        _run = run;
        SceneObject.SetActive(true);
        _communityName.Text = run.CommunityName;
        List.Fill([.. run.Saves.OrderByDescending(save => save.Made)]);
        _selectableGroup.Initialize(clearSelected: true);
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

    protected override void OnCreated() => _backButton.Clicked.Add(Close);

    protected override void OnEnabled()
    {
        foreach (var change in SaveEvent.Types) GameEventDispatcher.AddListener(change, OnSavesChanged);
        UIManager.AddCtlmapActionInfoToContext(this, _selectAction, _removeAction, _backAction);
        // A gamepad goes back one step; a key closes the whole window.
        if (WrackleInputManager.IsJoystick) WrackleInputManager.PushCancelable(this);
    }

    protected override void OnLateFrame()
    {
        if (List.Follow()) _selectableGroup.Initialize(clearSelected: false);
        // The same press deletes a save on the button beside it, and leads back on the arrow above.
        var isOnSave = EventSystem.Current.OrNull()?.Selected.OrNull()?.Get<CommunitySaveGroupOverviewSlot>().Exists() == true;
        _selectAction.Description = isOnSave ? _load : _choose;
        if (!_removeAction.GetButtonUp() || !PopUpDialog.CanPopup) return;
        if (_selectableGroup.TryGetSelectedComponent(_slots.Instances, out var slot)) slot.Remove();
    }

    protected override void OnDisabled()
    {
        foreach (var change in SaveEvent.Types) GameEventDispatcher.RemoveListener(change, OnSavesChanged);
        UIManager.DisableCtlmapActionInfoContext(this);
        WrackleInputManager.RemoveCancelable(this);
    }

    void OnSavesChanged(GameEvent? gameEvent) => Refresh();

    public void Refresh()
    {
        if (_run is not { Saves.Count: > 0 })
        {
            Close();
            return;
        }
        _selectableGroup.TryGetSelectedComponent(_slots.Instances, out var place);
        var save = place.OrNull()?.Save;
        Open(_run);
        if (place.Exists() && EventSystem.ShowsSelection) StayAt(place, save!);
    }

    /// <summary>
    /// Who deletes one save after another goes on with the next in the list, and not with the newest, which lies at its top.
    /// </summary>
    void StayAt(CommunitySaveGroupOverviewSlot place, SaveInfo save)
    {
        var shown = _slots.Instances.Take(_slots.Count).ToList();
        var next = shown.Find(slot => slot.Save == save).OrNull() ?? (shown.Contains(place) ? place : shown[^1]);
        _selectableGroup.Select(next.Get<Button>());
    }
}

/// <summary>Clicked, it is loaded; its own small button removes it.</summary>
public sealed class CommunitySaveGroupOverviewSlot : SaveSlot
{
    [Authored] Button _remove = null!;
    [Authored] SaveDialogProperties _incompatibleSaveDialog = null!;
    [Authored] SaveDialogProperties _leaveTownDialog = null!;
    [Authored] SaveDialogProperties _leaveSavedTownDialog = null!;
    [Authored] SaveDialogProperties _otherTownDialog = null!;
    [Authored] SaveDialogProperties _removeConfirmationDialog = null!;
    [Authored] SaveDialogProperties _goneDialog = null!;
    [Authored] SaveDialogProperties _replacedDialog = null!;
    [Authored] DialogProperties _removeFailedDialog = null!;

    PlayerRun _run = null!;

    public void Show(PlayerRun run, SaveInfo save)
    {
        _run = run;
        Show(save);
        var (card, isWhole) = (Get<Button>()!, save.Problem == SaveProblem.None);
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
        var (run, save) = (_run, Save);
        // After this the card can be another save's, or say that this one is damaged.
        if (!IsStillThere(run, save, save.Order) || save.Problem != SaveProblem.None) return;
        if (save.IsIncompatible) Ask(_incompatibleSaveDialog, run, save, Leave);
        else Leave();

        void Leave()
        {
            if (!Session.IsTownAtStake) Go();
            // One click on a card must not cost the hours since the last save. Who goes back in his town wants to be rid of them.
            else if (Session.Profile?.ActiveRun is { IsNamed: true } town && town != run)
                Ask(_otherTownDialog, run, save, () => Session.SaveAndThen(Go));
            else Ask(GetInParents<GameMenuPanel>() is { IsTownSaved: true } ? _leaveSavedTownDialog : _leaveTownDialog,
                run, save, Go);
        }

        void Go() => run.Continue(save);
    }

    public void Remove()
    {
        var (run, save) = (_run, Save);
        Ask(_removeConfirmationDialog, run, save, () => run.RemoveSave(save, TellWhyItStays));
    }

    void TellWhyItStays(Exception error) =>
        PopUpDialog.Instance?.TryOpenPopUpDialog(_removeFailedDialog, SaveTexts.Reason(error));

    // The town may be saved before the answer, which lists the saves anew: this card can then be another save's.
    void Ask(SaveDialogProperties question, PlayerRun run, SaveInfo save, Action whenSure)
    {
        var order = save.Order;
        PopUpDialog.Instance?.TryOpenPopUpDialog(question, question.ReturnMessage(save), isSure =>
        {
            if (isSure && IsStillThere(run, save, order)) whenSure();
        });
    }

    /// <summary>
    /// Another game or a program that synchronises the folder may have put a newer save in the place of the one that the player
    /// has read about, which had this order. He is told, and the list shows what lies there now.
    /// </summary>
    bool IsStillThere(PlayerRun run, SaveInfo save, long order)
    {
        Session.Profile?.FindSaves();
        var found = run.Saves.FirstOrDefault(other => SaveNames.Same(other.Path, save.Path));
        if (found?.Order == order) return true;
        if (found is null) Tell(_goneDialog, save);
        // Of a damaged one its card says so.
        else if (found.Problem == SaveProblem.None) Tell(_replacedDialog, found);
        return false;

        static void Tell(SaveDialogProperties news, SaveInfo save) =>
            PopUpDialog.Instance?.TryOpenPopUpDialog(news, news.ReturnMessage(save));
    }
}
