/*
 * Lists a connector's cable slots and lets the player lay, follow or cut cables. Refresh runs when
 * the panel is shown and on late frames after that, giving each item of Shown.Connections a row,
 * with null for a free slot. A row keeps the two connectors it was last given: pointing at it
 * outlines the far one, and its buttons select that one's owner or cut the cable through
 * EnergyGrid.Disconnect.
 */
namespace WrackleGame;

/// <summary>A connector's slots, one a row, and the button that starts a cable.</summary>
public sealed class EnergyGridConnectionPanel : EnergyPanelElement<EnergyGridConnector>, IDecorationPanelElement
{
    [Authored] ChildBehaviourCache<EnergyGridConnectionEntry> _entries = new();
    [Authored] EnergyGridConnectCursorProperties _cursorProperties = null!;
    [Authored] Button _connectButton = null!;

    public override BuildablePanelElementId Id => BuildablePanelElementId.EnergyGridLink;
    DecorationPanelElementId IDecorationPanelElement.Id => DecorationPanelElementId.EnergyGridLink;

    protected override void OnCreated()
    {
        // Shown is read at the click, so this one subscription serves whichever connector the
        // panel shows by then.
        _connectButton.Clicked.Add(() => _cursorProperties.Start(Shown));
        _connectButton.Get<NonInteractableTooltip>()!.ExactReason =
            () => Shown.IsFinished ? "" : _cursorProperties.NotFinished.Text;
    }

    protected override void Refresh()
    {
        _entries.Reset();
        foreach (var other in Shown.Connections) _entries.Get(true).Initialize(Shown, other);
        _entries.Trim();
        _connectButton.Interactable = Shown.CanConnect();
    }
}

/// <summary>One slot. Pointing at it outlines the cable's other end, and a click goes there.</summary>
public sealed class EnergyGridConnectionEntry : UiElement, IPointerEnterHandler, IPointerExitHandler
{
    [Authored] Image _icon = null!;
    [Authored] Label _name = null!;
    [Authored] Button _selectButton = null!, _disconnectButton = null!;
    [Authored] SceneObject _emptyNotice = null!;

    EnergyGridConnector _currentComponent = null!;
    /// <summary>
    /// _outlined is held apart from _connectedComponent because Initialize can hand the row another
    /// connector while the pointer rests on it, and the outline must come off the one that got it.
    /// </summary>
    EnergyGridConnector? _connectedComponent, _outlined;

    protected override void OnCreated()
    {
        _selectButton.Clicked.Add(SelectConnection);
        _disconnectButton.Clicked.Add(Disconnect);
    }

    /// <summary>
    /// Takes the outline off when the row is switched off under the pointer, without waiting for an
    /// exit event.
    /// </summary>
    protected override void OnDisabled() => HideConnection();

    /// <param name="connected">None for a free slot.</param>
    public void Initialize(EnergyGridConnector current, EnergyGridConnector? connected)
    {
        (_currentComponent, _connectedComponent) = (current, connected);
        _emptyNotice.SetActive(!connected.Exists());
        _selectButton.SceneObject.SetActive(connected.Exists());
        _disconnectButton.SceneObject.SetActive(connected.Exists());
        if (connected.Exists()) (_icon.Sprite, _name.Text) = (connected.IconSprite, connected.Name);
    }

    public void OnPointerEnter(PointerEvent e)
    {
        _outlined = _connectedComponent;
        HighlightManager.HighlightObject(_outlined.OrNull()?.OutlineRenderer);
    }

    public void OnPointerExit(PointerEvent e) => HideConnection();

    void HideConnection()
    {
        HighlightManager.ResetHighlight(_outlined.OrNull()?.OutlineRenderer);
        _outlined = null;
    }

    void SelectConnection()
    {
        HideConnection();
        _connectedComponent.OrNull()?.SelectOwner();
    }

    void Disconnect()
    {
        HideConnection();
        // The far end may have gone since the row was last filled, so it is checked again before
        // the cut.
        if (_connectedComponent.Exists()) EnergyGrid.Disconnect(_currentComponent, _connectedComponent);
    }
}
