namespace WrackleGame;

/// <summary>A button that is lent to whoever needs one in a landmark's panel.</summary>
public sealed class LandmarkPanelButton : UiElement
{
    /// <summary>So that it doesn't come back with the panel, still holding what it was lent for.</summary>
    [Authored] bool _deactivateOnDisable = true;
    [Authored] Label _label = null!;
    [Authored] Image _icon = null!;
    [Authored] Button _button = null!;

    Action? _onClickCallback;
    PanelContainer? _panelToCloseOnClick;

    protected override void OnCreated() => _button.Clicked.Add(OnClick);

    protected override void OnDisabled()
    {
        if (_deactivateOnDisable) SceneObject.SetActive(false);
    }

    public void Enable(Action callback)
    {
        _onClickCallback = callback;
        SceneObject.SetActive(true);
    }

    public void Enable(Action callback, string label, Sprite? icon, PanelContainer? panelToClose)
    {
        (_label.Text, _icon.Sprite, _panelToCloseOnClick) = (label, icon, panelToClose);
        _icon.SceneObject.SetActive(icon is not null);
        Enable(callback);
    }

    void OnClick()
    {
        _onClickCallback?.Invoke();
        _panelToCloseOnClick.OrNull()?.Close();
    }
}
