namespace WrackleGame;

/// <summary>A button that one kind of game event locks and unlocks.</summary>
public abstract class EventButton : CustomButton
{
    [Authored] GameEventType _gameEventType;

    protected abstract bool ReturnCanInteract(GameEvent? gameEvent);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        GameEventDispatcher.AddListener(_gameEventType, OnEvent);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(_gameEventType, OnEvent);
        base.OnDisabled();
    }

    void OnEvent(GameEvent? gameEvent) => Interactable = ReturnCanInteract(gameEvent);
}

/// <summary>Shows one sign while something is open, with what belongs to it, and another while it is closed.</summary>
public sealed class OpenCloseButton : UiElement
{
    [Authored] SceneObject _openState = null!;
    [Authored] SceneObject _closedState = null!;
    [Authored] SceneObject? _filters;

    public void SetOpen(bool open)
    {
        _openState.SetActive(open);
        _closedState.SetActive(!open);
        if (_filters.Exists()) _filters.SetActive(open);
    }
}

/// <summary>Opens a page of the web after asking.</summary>
public sealed class BrowserLink : UiElement
{
    [Authored] string _url = "";
    [Authored] UIEvent.Type _uiEvent;
    [Authored(Default = "ui")] UISettings _settings = null!;

    protected override void OnCreated() => Get<Button>()?.Clicked.Add(OpenLinkDialog);

    public void OpenLinkDialog() => PopUpDialog.Instance?.TryOpenPopUpDialog(_settings.ExternalLinkDialogProperties, answered: isSure =>
    {
        if (!isSure) return;
        UIEvent.Dispatch(_uiEvent);
        App.OpenWebPage.Value(_url);
    });
}

/// <summary>Goes away at the first key or button.</summary>
public sealed class HideOnAnyKey : Component
{
    protected override void OnFrame()
    {
        foreach (var happened in Devices.Events)
            if (happened is KeyEvent { IsDown: true } or MouseButtonEvent { IsDown: true } or PadButtonEvent { IsDown: true })
                SceneObject.SetActive(false);
    }
}
