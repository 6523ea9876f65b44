/*
 * Turns a control's own events into sounds through AudioManager. OnStarted hooks up whichever
 * Button, Toggle and UIInteractableToggle it finds, while the pointer, select and submit handlers
 * answer the interface. Missing sounds are replaced at the moment of playing, so the authored
 * fields stay as they were set.
 */
namespace WrackleGame;

/// <summary>All the sounds of one control. Those that are left out borrow from their nearest kin.</summary>
public sealed class GUIAudio : Component, IPointerEnterHandler, IPointerClickHandler, ISelectHandler, ISubmitHandler
{
    [Authored] SoundEvent? _onClick, _onToggleOn, _onToggleOff, _onPointerEnter, _onSubmit, _onSelect;
    [Authored] SoundEvent? _onCreation, _guiClickError, _onEnable;
    [Authored] UIInteractableToggle? _menuToggleComp;

    SoundEvent? ToggleOn => _onToggleOn ?? _onClick;

    protected override void OnEnabled() => AudioManager.Play(_onEnable);

    protected override void OnStarted()
    {
        Get<Button>()?.Clicked.Add(OnButtonClick);
        Get<Toggle>()?.ValueChanged.Add(OnToggleValueChanged);
        Get<UIInteractableToggle>()?.ToggleUpdatedEvent.Add(PlayGUIClickMenuToggle);
        AudioManager.Play(_onCreation);
    }

    public void OnButtonClick() => AudioManager.Play(_onClick);

    /// <summary>
    /// Off tries _onToggleOff, then _onToggleOn, then _onClick: a control with only a click sound
    /// uses it both ways.
    /// </summary>
    public void OnToggleValueChanged(bool isOn) => AudioManager.Play(isOn ? ToggleOn : _onToggleOff ?? ToggleOn);

    public void PlayGUIClickError() => AudioManager.Play(_guiClickError);

    /// <summary>
    /// The state comes from the authored _menuToggleComp; without one it sounds as off.
    /// </summary>
    public void PlayGUIClickMenuToggle() => OnToggleValueChanged(_menuToggleComp.Exists() && _menuToggleComp.IsOn);

    public void OnPointerEnter(PointerEvent e) => AudioManager.Play(_onPointerEnter);

    // A button sounds through its own click.
    public void OnPointerClick(PointerEvent e)
    {
        if (!TryGet<Button>(out _)) OnButtonClick();
    }

    public void OnSelect(UiEvent e) => AudioManager.Play(_onSelect ?? _onPointerEnter);

    public void OnSubmit(UiEvent e) => AudioManager.Play(_onSubmit ?? _onClick);
}
