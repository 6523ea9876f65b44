namespace WrackleGame;

/// <summary>Going into a building, where no path leads, and coming out again.</summary>
public sealed partial class Agent
{
    public void TakePlace(Transform place, Activity activity)
    {
        _navigator.StopIdling();
        Transform.SetParent(place);
        Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        UpdateActivity(activity);
    }

    /// <summary>To the door, or on to the nearest deck; always there when the building is going.</summary>
    public void StepOutOf(Buildable building, bool ontoWalkway = false)
    {
        var door = building.OrNull()?.Get<Construction>()?.Target;
        var isAtDoor = door.OrNull()?.PrimaryMarker.OrNull()?.Node is not null && building.BuildPhase != BuildPhase.HaulFrom
            && _navigator.AttachToTarget(door!);
        if (ontoWalkway || !isAtDoor) _navigator.AttachToTarget(ReturnClosestWalkwayConstruction().Target);
        Transform.LocalRotation = Angles.FromEuler(0, Transform.LocalRotation.Euler().Y, 0);
        UpdateActivity(Activity.Idling);
    }
}
