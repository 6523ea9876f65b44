namespace WrackleGame;

/// <summary>Knows when a player looks at a part of the UI: with the pointer or, where wanted, by selecting it.</summary>
public abstract class TooltipTriggerBase : UiElement, IPointerEnterHandler, IPointerExitHandler, ISelectHandler, IDeselectHandler
{
    [Authored] bool _triggerOnSelect;
    /// <summary>0 stays until something else is selected.</summary>
    [Authored] float _triggerOnSelectDuration;

    bool _hasPointerOver, _hasSelection, _selectedWhilePaused;
    float _selectionTime;

    /// <summary>Who selects a button with only a picture, or a number, can't know what it is.</summary>
    bool IsWordlessButton => Get<Selectable>().Exists()
        && !GetAllInChildren<Label>().Exists(static label => label.PlainText.Any(char.IsLetter));

    /// <summary>A window that opens selects a control by itself. The tooltip would cover what it was opened for.</summary>
    bool HasWindowJustOpened => GetInParents<PanelContainer>() is { } window
        && EventSystem.Current?.SelectedBefore.OrNull()?.Transform.IsChildOf(window.Transform) != true;

    /// <summary>The player has come to it without a pointer.</summary>
    protected bool IsShownForSelection => _hasSelection;

    protected abstract void OnPointerEnter();

    protected abstract void OnPointerExit();

    public void OnPointerEnter(PointerEvent e)
    {
        if (!TooltipPanel.IsPointerOnUsed) Enter();
    }

    public void OnPointerExit(PointerEvent e) => Leave();

    /// <summary>The pointer has left a part of it that spoke for itself.</summary>
    public void SpeakAgain()
    {
        if (_hasPointerOver && !TooltipPanel.IsPointerOnUsed) OnPointerEnter();
    }

    public void OnSelect(UiEvent e)
    {
        if (!EventSystem.ShowsSelection || !_triggerOnSelect && !IsWordlessButton || HasWindowJustOpened) return;
        _hasSelection = true;
        _selectionTime = 0;
        _selectedWhilePaused = GameManager.Gamepaused;
        Enter();
    }

    public void OnDeselect(UiEvent e) => Leave();

    protected override void OnEnabled() =>
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        Leave();
    }

    protected override void OnFrame()
    {
        if (!_hasSelection || _triggerOnSelectDuration <= 0) return;
        _selectionTime += _selectedWhilePaused ? Clock.UnscaledDelta : GameSpeedManager.PausableUnscaledDeltaTime;
        if (_selectionTime >= _triggerOnSelectDuration) Leave();
    }

    // What was selected with a gamepad says nothing to a mouse.
    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        if (_hasSelection) Leave();
    }

    void Enter()
    {
        if (_hasPointerOver) return;
        _hasPointerOver = true;
        OnPointerEnter();
    }

    void Leave()
    {
        _hasSelection = false;
        if (!_hasPointerOver) return;
        _hasPointerOver = false;
        OnPointerExit();
    }
}
