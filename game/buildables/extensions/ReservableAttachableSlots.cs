/*
 * Adds reservations to attachable slots: a second array, parallel to the children, remembers who
 * has claimed which index. The usual path is Reserve, which hands out an index or a world position
 * to travel to, then Attach on arrival, which turns the claim into a seat. Unreserve gives a claim
 * up without seating anyone. _reservedCount has to change together with the array, since
 * availability is computed from it.
 */
namespace WrackleGame;

/// <summary>Slots that can be claimed from afar, so that two gulls never fly to the same perch.</summary>
public sealed class ReservableAttachableSlots : AttachableSlots
{
    Transform?[] _reservingTransforms = [];
    int _reservedCount;

    public override void Initialize()
    {
        base.Initialize();
        // The array starts empty, so the first call allocates it; later calls keep the claims as
        // long as Count stays the same.
        if (_reservingTransforms.Length != Count) _reservingTransforms = new Transform?[Count];
    }

    /// <summary>
    /// Claims use up room like children do: with 3 slots, 1 child and 2 claims, 3 &lt; 3 is false.
    /// </summary>
    public override bool AreSlotsAvailable() => ChildCount + _reservedCount < Count;

    public bool Reserve(Transform transform, out int index) => Reserve(transform, out index, out _);

    public bool Reserve(Transform transform, out Vector3 worldPosition) => Reserve(transform, out _, out worldPosition);

    public bool Reserve(Transform transform, out int index, out Vector3 worldPosition)
    {
        // A failed call still has to fill this in, and gives the parent's own position.
        worldPosition = Parent!.Position;
        Initialize();
        for (index = 0; index < Count; index++)
        {
            if (IsOccupied(index) || _reservingTransforms[index].Exists()) continue;
            _reservingTransforms[index] = transform;
            _reservedCount++;
            worldPosition = Parent.ToWorld(TransformData[index].Position);
            return true;
        }
        Log.Warning($"Tried reserving {transform} to reservable slot, which has no available slots.");
        return false;
    }

    public bool Unreserve(Transform transform)
    {
        if (Unreserve(transform, out _)) return true;
        Log.Warning($"Tried unreserving {transform} from reservable slot, which was not reserved.");
        return false;
    }

    public bool Unreserve(Transform transform, out int index)
    {
        index = Array.IndexOf(_reservingTransforms, transform);
        if (index < 0) return false;
        _reservingTransforms[index] = null;
        _reservedCount--;
        return true;
    }

    /// <summary>
    /// The claim is released first to learn its index. If that slot turns out to be occupied, the
    /// result is false and the claim is gone.
    /// </summary>
    public bool AttachReserved(Transform transform) => Unreserve(transform, out var index) && Attach(transform, index);

    public override bool Attach(Transform transform)
    {
        if (AttachReserved(transform) || base.Attach(transform)) return true;
        Log.Warning($"Tried attaching {transform} to reservable slot, which was not reserved.");
        return false;
    }

    public override void Detach(Transform transform, Transform? newParent)
    {
        // Someone still on the way has only a claim to drop, and keeps his present parent and
        // pose.
        if (!Unreserve(transform, out _)) base.Detach(transform, newParent);
    }
}
