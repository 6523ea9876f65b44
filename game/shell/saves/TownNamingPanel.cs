namespace WrackleGame;

/// <summary>Names the town. With its name it gets its folder and its first save.</summary>
public sealed class TownNamingPanel : Panel
{
    const string NameWithoutGenerator = "You Broke our Generator";

    [Authored] InputField _townNameInputField = null!;
    [Authored] Button _randomizeButton = null!;
    [Authored] Button _startButton = null!;
    [Authored] Label _fault = null!;

    static PlayerRun? Run => Session.Profile?.ActiveRun;

    public override void Initialize()
    {
        _townNameInputField.KeepsTyping = true;
        _townNameInputField.ValueChanged.Add(_ => CheckName());
        _townNameInputField.Submitted.Add(_ =>
        {
            // A gamepad's press goes on to the letters.
            if (WrackleInputManager.WritesByPad) return;
            StartGame();
            // Enter ended the typing, but the name isn't right yet.
            if (!_startButton.Interactable) FinalUpdate.RegisterOneShot(_townNameInputField.ActivateEditing);
        });
        WrackleNativeTextInput.Bind(_townNameInputField);
        _randomizeButton.Clicked.Add(RandomizeName);
        _startButton.Clicked.Add(StartGame);
    }

    /// <summary>The talk that asks for the name may go on from a save, which has one.</summary>
    public override bool Open(PanelID id, IPanelContext? context) => Run is not { IsNamed: true } && base.Open(id, context);

    protected override void OnOpen(IPanelContext? context)
    {
        if (!IsOpen()) GameManager.UIManager?.PauseGame(UIState.Typing);
        _townNameInputField.CharacterLimit = ApplicationSettings.Instance?.DataSettings.CommunityCharacterLimit
            ?? SaveNames.MaxLength;
        if (Run?.CommunityName is { Length: > 0 } name && IsFree(name)) _townNameInputField.Text = name;
        else RandomizeName();
        CheckName();
    }

    protected override void OnOpened(IPanelContext? context) => TypeAtOnce();

    protected override void OnClose()
    {
        if (IsOpen()) GameManager.UIManager?.UnpauseGame(UIState.Typing);
    }

    public void RandomizeName() => _townNameInputField.Text =
        Session.Profile is { } profile && profile.TryGetCommunityName(out var name) ? name : NameWithoutGenerator;

    public void StartGame()
    {
        if (!_startButton.Interactable || Run is not { IsNamed: false } run) return;
        if (!run.SetCommunityName(_townNameInputField.Text))
        {
            Log.Warning("Unable to rename a town after its first saved game.");
            // Another town may have taken the name since it was typed.
            CheckName();
            return;
        }
        GameEvent.Dispatch(GameEventType.NewGameStart);
        GameManager.UIManager?.ClosePanel(ID);
    }

    /// <summary>For who has a keyboard at hand.</summary>
    void TypeAtOnce()
    {
        if (WrackleInputManager.IsJoystick || WrackleInputManager.IsTouch) return;
        // Or the first letter, which shows the selection, would move it to the button that a gamepad begins on.
        GetInParents<SelectableGroup>(includeInactive: true)?.Select(_townNameInputField);
        FinalUpdate.RegisterOneShot(_townNameInputField.ActivateEditing);
    }

    void CheckName()
    {
        var name = SaveNames.DropUnusable(_townNameInputField.Text);
        _townNameInputField.SetTextWithoutNotify(name);
        var fault = SaveNames.Check(name) switch
        {
            NameFault.Unusable => "TownNaming_Unusable",
            NameFault.Reserved => "TownNaming_Reserved",
            _ => IsFree(name) ? null : "TownNaming_Taken",
        };
        Scenes.FindFirst<ShipName>().OrNull()?.Paint(name);
        _startButton.Interactable = fault is null;
        _fault.Text = new TermRef(fault).Text;
    }

    static bool IsFree(string name) => Session.Profile?.HasInactiveRunWithCommunityName(SaveNames.Clean(name)) != true;
}
