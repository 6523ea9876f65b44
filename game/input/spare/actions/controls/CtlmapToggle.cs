/*
 * Flips the toggle's current state each time OnButtonDown is called.
 */
namespace WrackleGame;

public sealed class CtlmapToggle : CtlmapComponent
{
    [Authored] Toggle _toggle = null!;

    protected override void OnButtonDown() => _toggle.IsOn = !_toggle.IsOn;
}
