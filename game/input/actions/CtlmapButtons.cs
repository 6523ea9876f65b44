/*
 * Small answers to the press of an input action: each class overrides the hooks of CtlmapComponent
 * and passes the press on to a control or to signals, or does nothing with it.
 */
namespace WrackleGame;

/// <summary>Clicks a button.</summary>
public sealed class CtlmapButton : CtlmapComponent
{
    [Authored] Button _button = null!;

    protected override void OnButtonDown()
    {
        // The button's own state counts as well as that of the interface, so a key can't click a
        // button that is inactive or not interactable.
        if (_button.IsActiveAndEnabled && _button.IsInteractable() && IsInInteractableUIState()) _button.Click();
    }
}

/// <summary>Opens a list to choose from.</summary>
public sealed class CtlmapDropDown : CtlmapComponent
{
    [Authored] Dropdown _dropDown = null!;

    protected override void OnButtonDown() => _dropDown.Open();
}

/// <summary>Moves a slider by a step.</summary>
public sealed class CtlmapSliderButton : CtlmapComponent
{
    [Authored] Slider _slider = null!;
    /// <summary>
    /// A negative step moves the slider back.
    /// </summary>
    [Authored] float _valueChange = 1;

    protected override void OnButtonDown() => _slider.Value += _valueChange;
}

public sealed class CtlmapToggle : CtlmapComponent
{
    [Authored] Toggle _toggle = null!;

    protected override void OnButtonDown() => _toggle.IsOn = !_toggle.IsOn;
}

/// <summary>Only explains.</summary>
public sealed class CtlmapInfo : CtlmapComponent
{
    protected override void OnButtonDown() { }
}

/// <summary>Tells its listeners.</summary>
public class CtlmapInteractable : CtlmapComponent
{
    public Signal ButtonDownEvent { get; } = new();
    public Signal ButtonUpEvent { get; } = new();

    protected override void OnButtonDown() => ButtonDownEvent.Raise();

    protected override void OnButtonUp() => ButtonUpEvent.Raise();
}

/// <summary>Works on the sea chart, and in the town unless a window forbids it.</summary>
public sealed class CtlmapGameSpeed : CtlmapInteractable
{
    /// <summary>
    /// The chart is asked about first, so no blocking flag matters there.
    /// </summary>
    protected override bool IsInInteractableUIState() => UIManager.State == UIState.Map || !IsBlocked && base.IsInInteractableUIState();

    /// <summary>
    /// Either blocking flag is enough, but the exemption outweighs both: with ExemptGameSpeed and
    /// BlockGameSpeed set, nothing is blocked.
    /// </summary>
    static bool IsBlocked => !UIManager.HasFlagsSet(PanelContainerFlags.ExemptGameSpeed)
        && (UIManager.HasFlagsSet(PanelContainerFlags.BlockGameSpeed) || UIManager.HasFlagsSet(PanelContainerFlags.BlockDPadInput));
}
