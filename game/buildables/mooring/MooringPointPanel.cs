/*
 * Shows the boat linked to the selected berth, or an empty sign, and redraws whenever the berth
 * reports a new link between Activate and Deactivate.
 */
namespace WrackleGame;

/// <summary>The part of the building panel that shows which boat belongs to a berth.</summary>
public sealed class MooringPointPanel : UiElement, IBuildablePanelElement
{
    [Authored] SceneObject _emptyBoat = null!;
    [Authored] BoatEntry _linkedBoat = null!;

    MooringPoint? _mooringPoint;

    public BuildablePanelElementId Id => BuildablePanelElementId.MooringPoint;

    public bool Activate(Buildable buildable, bool finished)
    {
        // Drops the listener on the previous berth first. The panel activates its elements again
        // on every refresh, so without this the same berth would call UpdateLinkedBoat several
        // times.
        Deactivate();
        if (!finished || !buildable.TryReturnBuildableExtendable(out _mooringPoint)) return false;
        SceneObject.SetActive(true);
        UpdateLinkedBoat();
        _mooringPoint.OnBoatLinkUpdatedEvent.Add(UpdateLinkedBoat);
        return true;
    }

    public void Deactivate()
    {
        _mooringPoint.OrNull()?.OnBoatLinkUpdatedEvent.Remove(UpdateLinkedBoat);
        _mooringPoint = null;
        SceneObject.SetActive(false);
    }

    void UpdateLinkedBoat()
    {
        var boat = _mooringPoint.OrNull()?.LinkedBoat;
        _emptyBoat.SetActive(!boat.Exists());
        _linkedBoat.SceneObject.SetActive(boat.Exists());
        if (boat.Exists()) _linkedBoat.Initialize(boat);
    }
}
