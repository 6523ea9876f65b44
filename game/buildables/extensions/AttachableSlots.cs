/*
 * Seats transforms in a fixed row of Count places, where a transform's index in _children also
 * picks its pose in TransformData. Initialize allocates the array on first use, and both attaching
 * paths call it themselves. The overload that searches tries indices in order through the one that
 * takes an index, which does the actual seating. ChildCount is kept by hand beside the array, so
 * filling or emptying a slot must change both.
 */
namespace WrackleGame;

/// <summary>A few fixed places on a building that each hold one drifter or thing: seats, perches, workplaces.</summary>
public class AttachableSlots : Slots
{
    Transform?[]? _children;

    public int ChildCount { get; set; }

    /// <summary>Runs by itself before the first use.</summary>
    public virtual void Initialize() => _children ??= new Transform?[Count];

    /// <summary>
    /// Before the array exists nothing can be seated, so the answer is yes without looking at
    /// Count.
    /// </summary>
    public virtual bool AreSlotsAvailable() => _children is null || ChildCount < Count;

    public bool IsEmpty() => ChildCount == 0;

    public bool IsAttached(Transform transform) => IndexOf(transform) >= 0;

    protected bool IsOccupied(int index) => _children is not null && _children[index].Exists();

    public int IndexOf(Transform transform) => _children is null ? -1 : Array.IndexOf(_children, transform);

    public virtual bool Attach(Transform transform) => Attach(transform, out _);

    /// <summary>To the first free slot.</summary>
    public virtual bool Attach(Transform transform, out int index)
    {
        Initialize();
        // After a failed search index equals Count, which is no valid slot; use it only when the
        // result is true.
        for (index = 0; index < Count; index++)
            if (Attach(transform, index)) return true;
        Log.Warning($"Tried attaching {transform.SceneObject.Name} to attachable slot, which was already at capacity.",
            transform);
        return false;
    }

    public bool Attach(Transform transform, int index)
    {
        Initialize();
        if (_children![index].Exists()) return false;
        _children[index] = transform;
        // Parent first, then pose: slot positions are relative to Parent.
        transform.SetParent(Parent);
        TransformData[index].Apply(transform);
        ChildCount++;
        return true;
    }

    public virtual void Detach(Transform transform, Transform? newParent)
    {
        var index = IndexOf(transform);
        if (index < 0)
        {
            Log.Warning(
                $"Tried detaching {transform.SceneObject.Name} from attachable slot, which did not have that as a child.");
            return;
        }
        _children![index] = null;
        ChildCount--;
        transform.SetParent(newParent);
        // Undoes the slot's scale and rotation under the new parent; the position is left to the
        // caller.
        transform.LocalScale = Vector3.One;
        transform.LocalRotation = Quaternion.Identity;
    }
}
