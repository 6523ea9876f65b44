namespace WrackleGame;

/// <summary>The tick on an item's slot. The whole slot is its button, so that a gamepad reaches it too.</summary>
public sealed class MarkerPanelToggle : UiElement
{
    const float FadedAlpha = 0.35f;

    [Authored] Button _button = null!;
    [Authored] SceneObject _on = null!, _off = null!;

    /// <summary>Pale while it is switched off.</summary>
    [Authored] CanvasGroup _picture = null!;

    public bool IsOn { get; private set; }

    public Signal OnToggleEvent { get; } = new();

    protected override void OnCreated() => _button.Clicked.Add(() =>
    {
        if (Enabled) Toggle(!IsOn, invokeOnToggleEvent: true);
        else PressLine();
    });

    public void Show(bool isShown)
    {
        Enabled = isShown;
        Refresh();
    }

    public void Toggle(bool isOn, bool invokeOnToggleEvent)
    {
        IsOn = isOn;
        Refresh();
        if (invokeOnToggleEvent) OnToggleEvent.Raise();
    }

    /// <summary>Goods without a tick of their own are a part of the line that they stand in.</summary>
    void PressLine()
    {
        if (GetInParents<Toggle>() is not { } line) return;
        line.Select();
        line.OnSubmit(new());
    }

    void Refresh()
    {
        _on.SetActive(Enabled && IsOn);
        _off.SetActive(Enabled && !IsOn);
        _picture.Alpha = IsOn ? 1 : FadedAlpha;
    }
}
