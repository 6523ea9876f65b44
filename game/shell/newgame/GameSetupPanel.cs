namespace WrackleGame;

/// <summary>Leads through the choices for a new game, page by page, and then begins it.</summary>
public sealed class GameSetupPanel : PauseMenuWindow, ICardChoice
{
    [Authored] GameSetupPage[] _pages = [];
    [Authored] Button _buttonContinue = null!;
    [Authored] Button _buttonBack = null!;
    [Authored] Label _continueLabel = null!;
    [Authored] TermRef _nextText, _startText;

    readonly Stack<int> _pagesBefore = [];
    GameSetup _gameSetup;
    GameSetupPage? _activePanel;
    int _activePanelIndex;

    /// <summary>False when there is nothing to choose.</summary>
    public bool Activate(GameSetup gameSetup)
    {
        if (_pages.Length == 0) return false;
        _gameSetup = gameSetup;
        Enable();
        return true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _buttonContinue.Clicked.Add(Confirm);
        _buttonBack.Clicked.Add(OnBack);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _pagesBefore.Clear();
        ShowFrom(0);
    }

    /// <summary>One page back, and from the first out of the window.</summary>
    public override bool TryCancel()
    {
        if (_pagesBefore.Count == 0) return base.TryCancel();
        OnBack();
        return true;
    }

    public void Confirm()
    {
        if (!_buttonContinue.Interactable) return;
        // Also for whoever pressed a card: the next press goes on, and changes nothing on the new page.
        _buttonContinue.Select();
        if (_activePanel.Exists()) _gameSetup = _activePanel.Apply(_gameSetup);
        _pagesBefore.Push(_activePanelIndex);
        ShowFrom(_activePanelIndex + 1);
    }

    protected override void OnFrame() =>
        _buttonContinue.Interactable = _activePanel is { IsCompleted: true } && !LoadingScreen.IsLoading;

    protected override void OnDisabled()
    {
        _activePanel.OrNull()?.Deactivate();
        _activePanel = null;
        base.OnDisabled();
    }

    void OnBack()
    {
        if (!_pagesBefore.TryPop(out var index)) return;
        // A control that goes with its page would leave the selection to the first card, and choose that.
        _buttonContinue.Select();
        ShowFrom(index);
    }

    // A page without a choice is passed over, but what it holds counts.
    void ShowFrom(int index)
    {
        // On the last page the button begins the game.
        EventSystem.SpendPress(hasTurned: true);
        _buttonBack.SceneObject.SetActive(_pagesBefore.Count > 0);
        for (; index < _pages.Length; index++)
        {
            _activePanel.OrNull()?.Deactivate();
            (_activePanel, _activePanelIndex) = (_pages[index], index);
            _continueLabel.Term = index == _pages.Length - 1 ? _startText : _nextText;
            if (_activePanel.Activate()) return;
            _gameSetup = _activePanel.Apply(_gameSetup);
        }
        Session.Profile?.StartRun(_gameSetup);
    }
}
