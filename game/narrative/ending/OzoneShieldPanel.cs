/*
 * Activate binds the panel to a finished building's shield, and Refresh then reads the shield's
 * state every late frame to set button, status line and tooltip.
 */
namespace WrackleGame;

/// <summary>The sky dome's switch in the building panel, and a line on what it waits for.</summary>
public sealed class OzoneShieldPanel : UiElement, IBuildablePanelElement
{
    [Authored] Button _button = null!;
    [Authored] Label _status = null!;
    [Authored] Tooltip _tooltip = null!;
    [Authored] TermRef _ready, _working, _notConnected, _tooEarly;

    OzoneShield? _ozoneShield;

    public BuildablePanelElementId Id => BuildablePanelElementId.Radio;

    /// <summary>
    /// The field is read at the click, so this one subscription serves whichever shield is bound.
    /// </summary>
    protected override void OnCreated() => _button.Clicked.Add(() => _ozoneShield.OrNull()?.Trigger());

    // The cable is usually hung while this panel is open.
    protected override void OnLateFrame() => Refresh();

    public bool Activate(Buildable buildable, bool finished)
    {
        if (!finished || !buildable.TryReturnBuildableExtendable(out _ozoneShield)) return false;
        SceneObject.SetActive(true);
        Refresh();
        return true;
    }

    public void Deactivate() => SceneObject.SetActive(false);

    void Refresh()
    {
        if (!_ozoneShield.Exists()) return;
        _button.Interactable = _ozoneShield.IsInteractable();
        _button.SceneObject.SetActive(!_ozoneShield.IsWorking);
        // The first match wins: a connected shield whose switch can't be used falls to _tooEarly,
        // an unconnected one to _notConnected. The second test relies on Interactable having been
        // set above.
        _status.Term = _ozoneShield.IsWorking ? _working
            : _button.Interactable ? _ready
            : _ozoneShield.IsConnected() ? _tooEarly
            : _notConnected;
        _tooltip.LocalizedText = _status.Term;
    }
}
