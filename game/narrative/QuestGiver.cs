/*
 * Resolves a quest giver to a descriptor.
 */
namespace WrackleGame;

/// <summary>Who gives the quest of a region.</summary>
public sealed class QuestGiver
{
    public enum Type { ActorType = 0, ActorProfile = 1, Interactor = 2 }

    [Authored] Type _type = Type.Interactor;
    [Authored] AgentProfile? _actorProfile;

    /// <summary>
    /// Only ActorProfile reads the profile; the other types take the interactor, and null comes
    /// back if there is none.
    /// </summary>
    public ActorDescriptor? GetActorDescriptor(Agent? interactor) =>
        _type == Type.ActorProfile ? _actorProfile?.GetDescriptor() : interactor.OrNull()?.Descriptor;
}
