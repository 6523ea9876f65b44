/*
 * Activates its marker tool on a press, and is usable only with the required boat, which is
 * checked at the start and whenever BoatsUpdatedEvent is raised.
 */
namespace WrackleGame;

/// <summary>A button of the bottom bar that takes a buoy in hand.</summary>
public sealed class MarkerUIInteractable : UIInteractable
{
    [Authored] MarkerCursorProperties _markerCursorProperties = null!;
    [Authored] BoatType _boatTypeRequired;

    /// <summary>Why it is grey.</summary>
    [Authored] TermRef _boatMissing;

    protected override void OnStarted()
    {
        base.OnStarted();
        NonInteractableTooltipMessage = _boatMissing;
        Community.PlayerCommunity?.BoatsUpdatedEvent.Add(UpdateButtonState);
        // The event tells only of later changes, so the first state is set here.
        UpdateButtonState();
    }

    public override void Interact()
    {
        base.Interact();
        GameManager.CursorManager?.Activate(_markerCursorProperties);
    }

    void UpdateButtonState() => IsInteractable =
        _boatTypeRequired == BoatType.None || Community.PlayerCommunity?.ReturnHasBoatOfType(_boatTypeRequired) == true;
}
