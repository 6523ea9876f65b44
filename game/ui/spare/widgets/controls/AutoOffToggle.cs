/*
 * Sets a toggle's IsOn to false when this component is disabled; without an authored toggle it
 * takes its own object's.
 */
namespace WrackleGame;

/// <summary>Goes off when it is hidden.</summary>
public sealed class AutoOffToggle : Component
{
    [Authored] Toggle? _toggle;

    protected override void OnCreated()
    {
        if (!_toggle.Exists()) _toggle = Get<Toggle>();
    }

    protected override void OnDisabled()
    {
        if (_toggle.Exists()) _toggle.IsOn = false;
    }
}
