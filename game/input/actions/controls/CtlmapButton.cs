/*
 * Clicks its button on a press, if the button and the UI state allow it then.
 */
namespace WrackleGame;

/// <summary>Clicks a button.</summary>
public sealed class CtlmapButton : CtlmapComponent
{
    [Authored] Button _button = null!;

    protected override void OnButtonDown()
    {
        if (_button.IsActiveAndEnabled && _button.IsInteractable() && IsInInteractableUIState()) _button.Click();
    }
}
