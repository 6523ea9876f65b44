/*
 * Saves a scene object as a typed numbered reference and finds it again on loading. Converting a
 * SceneObject makes a fresh instance, whose Initialize stops at the first of the four component
 * kinds that the object has; TryRestore walks the fields in the same order.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Refers to a scene object that is a drifter, a bird, a boat or a building.</summary>
[Serializable]
public sealed class PersistentSceneObjectReference
{
    public PersistentReference<Agent>.Reference? AgentReference;
    public PersistentReference<Bird>.Reference? BirdReference;
    public PersistentReference<Boat>.Reference? BoatReference;
    public PersistentReference<Buildable>.Reference? BuildableReference;

    /// <summary>False for an object that is none of the four.</summary>
    public bool Initialize(SceneObject? target) => !target.Exists()
        || (AgentReference = target.Get<Agent>()) is not null
        || (BirdReference = target.Get<Bird>()) is not null
        || (BoatReference = target.Get<Boat>()) is not null
        || (BuildableReference = target.Get<Buildable>()) is not null;

    public bool TryRestore([NotNullWhen(true)] out SceneObject? target)
    {
        // ObjectOf gives null for an empty field or a target that isn't found, so ?? moves on: a
        // building is reached after three nulls.
        target = ObjectOf(AgentReference) ?? ObjectOf(BirdReference) ?? ObjectOf(BoatReference) ?? ObjectOf(BuildableReference);
        return target.Exists();
    }

    public bool TryRestoreAgent([NotNullWhen(true)] out Agent? agent) => AgentReference.TryReturn(out agent);

    public static implicit operator PersistentSceneObjectReference(SceneObject? target)
    {
        var reference = new PersistentSceneObjectReference();
        // A missing target passes as success with all four fields null; an unsupported one is
        // logged and comes back just as empty, so capturing goes on.
        if (!reference.Initialize(target)) Log.Error($"Reference to SceneObject '{target}' could not be persisted!", target);
        return reference;
    }

    [OnlyAlive]
    static SceneObject? ObjectOf<T>(PersistentReference<T>.Reference? reference) where T : Component, IPersistentReference =>
        reference.TryReturn(out var component) ? component.SceneObject : null;
}
