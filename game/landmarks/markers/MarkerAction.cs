/*
 * Puts a marker tool into the player's hand if the town has the required kind of boat, and
 * otherwise offers a different description.
 */
namespace WrackleGame;

/// <summary>Takes a buoy in hand, from a gamepad's menu.</summary>
public sealed class MarkerAction : SimpleAction
{
    [Authored] MarkerCursorProperties _markerCursorProperties = null!;
    [Authored] BoatType _boatTypeRequired;
    [Authored] TermRef _nonInteractableDescrpition;

    /// <summary>
    /// With a boat required but no player community, the comparison becomes null == true, which is
    /// false.
    /// </summary>
    public override bool IsInteractable =>
        _boatTypeRequired == BoatType.None || Community.PlayerCommunity?.ReturnHasBoatOfType(_boatTypeRequired) == true;

    public override void Trigger()
    {
        if (IsInteractable) GameManager.CursorManager?.Activate(_markerCursorProperties);
    }

    public override TermRef GetDescription() => IsInteractable ? base.GetDescription() : _nonInteractableDescrpition;
}
