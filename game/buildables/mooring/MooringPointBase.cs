/*
 * Ties one boat to a berth and handles its coming and going. MoorBoat parents the boat to
 * MooringTransform, records it in MooredBoat and ties the rope; from then on each physics step
 * puts it back over the mooring at its own height. To leave, EmbarkCoroutine seats the captain and
 * runs CastOffCoroutine, which waits for passengers and calls UnmoorBoat; that ends the captain's
 * reservation and moves the boat to the entrance. The reservation fields are cleared together with
 * the boat. A refused step logs an error and returns false.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>
/// A place where a boat lies tied up, in town or at a landmark. One drifter at a time reserves it, to leave or to land.
/// </summary>
public abstract partial class MooringPointBase : Component, IPersistentReference
{
    /// <summary>Carries the moored boat.</summary>
    [Authored] public Transform MooringTransform = null!;
    [Authored] public SceneObject? FreeMooringPointPrefab;
    [Authored] public SoundEvent? MooringAudio, UnmooringAudio;
    [Authored] Transform _entranceTransform = null!;
    [Authored] Target _mooringTarget = null!;
    [Authored] Transform _ropeAttachmentPoint = null!;
    [Authored] SceneObject? _mooringRopePrefab;

    SceneObject? _attachedRope;

    public int PersistentIndex { get; set; } = -1;

    /// <summary>What a boat steers for.</summary>
    public Target MooringTarget => _mooringTarget;

    /// <summary>What a captain walks to.</summary>
    public Target EmbarkTarget { get; protected set; } = null!;

    /// <summary>Where a boat is put when it leaves.</summary>
    public Transform EntranceTransform => _entranceTransform;

    public Transform RopeAttachmentTransform => _ropeAttachmentPoint;

    public Boat? MooredBoat { get; private set; }

    /// <summary>No boat can get here.</summary>
    public bool IsBlocked { get; protected set; }

    /// <summary>
    /// A destroyed boat counts as no boat, so its berth can be used again without an UnmoorBoat.
    /// </summary>
    public bool IsEmpty => !MooredBoat.Exists();

    public virtual bool IsAvailableForMooring => IsEmpty && !IsReserved;

    public abstract bool IsInTown { get; }

    /// <summary>
    /// Raised after a boat is moored and after a captain casts off. UnmoorBoat(bool) does not raise
    /// it, so a caller of that overload must tell listeners itself if they need to know.
    /// </summary>
    public Signal MooringPointUpdated { get; } = new();

    protected override void OnPhysicsStep()
    {
        if (!MooredBoat.Exists()) return;
        MooredBoat.Transform.Position = ReturnBoatPosition();
        MooredBoat.Transform.Rotation = MooringTransform.Rotation;
        AlignRope();
    }

    protected override void OnDestroyed() => MooringPointUpdated.Clear();

    /// <summary>The waves keep deciding the height.</summary>
    public Vector3 ReturnBoatPosition() => ReturnBoatPosition(MooredBoat!.MooringOffset, MooredBoat.Transform.Position);

    /// <summary>
    /// X and Z come from the mooring plus the offset, Y from the boat: a mooring at (10, 2, 5), an
    /// offset of (0, 0, 1) and a boat at height 0.3 give (10, 0.3, 6).
    /// </summary>
    public Vector3 ReturnBoatPosition(Vector3 mooringOffset, Vector3 position) =>
        (MooringTransform.Position + mooringOffset).SetY(position.Y);

    /// <param name="restore">The boat comes unannounced, so no reservation ends.</param>
    public virtual bool MoorBoat(Boat boat, bool restore = false)
    {
        if (!IsEmpty) return Refuse("Cannot moor boat on a mooringpoint that already has a boat moored!");
        // Stands before the first change, so that a refused reservation leaves boat and berth as
        // they were. A boat without a captain has nothing to end.
        if (!restore && boat.Captain.Exists() && !Unreserve(boat.Captain)) return false;
        boat.CurrentMooringPoint = this;
        boat.Transform.SetParent(MooringTransform);
        boat.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        boat.Hull?.Settle();
        // Must be set before AttachRope, because AlignRope reads MooredBoat without checking it.
        MooredBoat = boat;
        AttachRope();
        AudioManager.Play(MooringAudio, Transform);
        MooringPointUpdated.Raise();
        return true;
    }

    /// <summary>The captain leaves with the boat.</summary>
    public bool UnmoorBoat()
    {
        if (!MooredBoat.Exists()) return Refuse("Trying to unmoor a boat from a MooringPoint where no boat is moored!");
        if (!MooredBoat.Captain.Exists()) return Refuse("Trying to unmoor a boat which has no captain!");
        // The last of the checks; up to here nothing has moved, so a refusal leaves the boat
        // moored.
        if (!Unreserve(MooredBoat.Captain)) return false;
        MooredBoat.SendUpdatedEvent();
        UnmoorBoat(moveBoat: true);
        AudioManager.Play(UnmooringAudio, Transform);
        MooringPointUpdated.Raise();
        return true;
    }

    /// <summary>Takes the boat off without a question or a sound.</summary>
    public void UnmoorBoat(bool moveBoat)
    {
        if (MooredBoat.OrNull() is not { } boat) return;
        boat.ResourceProvider.Unregister();
        // Comes before PutToSea, whose SetLocalPose then works in world coordinates. Under the
        // mooring the entrance position would be taken relative to it.
        boat.Transform.SetParent(null);
        boat.CurrentMooringPoint = null;
        if (moveBoat) PutToSea(boat);
        DetachRope();
        // The agent's side has to be cleared while ReservingAgent still points to him.
        if (ReservingAgent.Exists()) ReservingAgent.ReservedBoat = null;
        (MooredBoat, ReservingAgent, ReservingProject) = (null, null, null);
    }

    /// <summary>Seats the captain, waits for the passengers and casts off.</summary>
    public IEnumerator EmbarkCoroutine(Agent captain)
    {
        if (!TryBoard(captain)) yield break;
        // Steps the inner coroutine by hand: each of its yields costs one frame, and this one ends
        // when it does.
        for (var waiting = CastOffCoroutine(); waiting.MoveNext();) yield return null;
    }

    /// <summary>For a captain who is at the helm already.</summary>
    public IEnumerator CastOffCoroutine()
    {
        while (MooredBoat.Exists() && MooredBoat.IsWaitingForPassengers) yield return null;
        // If the boat has vanished during the wait, the loop ends too and this call refuses with a
        // logged error.
        UnmoorBoat();
    }

    void PutToSea(Boat boat)
    {
        boat.Hull?.Leave();
        // Takes place and heading from the entrance but keeps the boat's height, so it does not
        // jump out of the waves.
        boat.Transform.SetLocalPose(_entranceTransform.Position.SetY(boat.Transform.Position.Y), _entranceTransform.Rotation);
        var water = GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(_entranceTransform.Position);
        boat.Navigator.UpdateGraph(water, updateParent: false);
    }

    bool TryBoard(Agent captain)
    {
        if (!MooredBoat.Exists())
            return Refuse($"'{captain.Name}' tried to embark, but there is not boat moored at the mooring point!");
        // A missing reservation only earns a warning; a reservation held by another agent turns
        // the captain away.
        if (!ReservingAgent.Exists())
            Log.Warning($"'{captain.Name}' is embarking from a mooring point it had not reserved!", this);
        else if (ReservingAgent != captain)
            return Refuse($"'{captain.Name}' tried to embark from a mooring point that is reserved by '{ReservingAgent.Name}'");
        return MooredBoat.BoardCaptain(captain)
            || Refuse($"'{captain.Name}' was unable to embark because it could not board boat '{MooredBoat.Name}'!");
    }

    void AttachRope()
    {
        // The rope is made once and then hidden and shown again. Without a prefab it stays null,
        // and the rope methods do nothing.
        if (!_attachedRope.Exists()) _attachedRope = _mooringRopePrefab.OrNull()?.Instantiate(_ropeAttachmentPoint);
        _attachedRope.OrNull()?.SetActive(true);
        AlignRope();
    }

    void DetachRope() => _attachedRope.OrNull()?.SetActive(false);

    /// <summary>The rope's model is two units long.</summary>
    void AlignRope()
    {
        if (!_attachedRope.Exists() || !_attachedRope.ActiveInHierarchy) return;
        var way = MooredBoat!.RopeAttachment.Position - _ropeAttachmentPoint.Position;
        var rope = _attachedRope.Transform;
        (rope.Position, rope.Rotation) = (_ropeAttachmentPoint.Position, Angles.LookRotation(way));
        // Half the distance, since the model is two units long: a gap of 5 gives a Z scale of 2.5.
        rope.LocalScale = new(1, 1, way.Length() / 2);
    }

    bool Refuse(string reason)
    {
        Log.Error(reason, this);
        return false;
    }
}
