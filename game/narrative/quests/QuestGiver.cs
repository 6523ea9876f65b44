/*
 * Resolves an authored choice of quest giver to an agent descriptor. GetActorDescriptor picks the
 * source by _type: the interactor passed in, the authored profile, or a role that ActorInRole
 * looks up. An interactor, profile or dialogue role that yields nothing is logged as an error and
 * replaced through FirstMate, whose own lookup may be null too, so callers must allow for null.
 */
namespace WrackleGame;

/// <summary>Who gives the quest of a region or a triggerable. The first mate stands in for whoever is missing.</summary>
public sealed class QuestGiver
{
    public enum Type { ActorType = 0, ActorProfile = 1, Interactor = 2 }

    public sealed class ActorTypeFields
    {
        [Authored] public DialogueContext.ActorType ActorType = DialogueContext.ActorType.FirstMate;

        /// <summary>For the role of quest giver: whose giver is meant.</summary>
        [Authored] public QuestProperties? QuestProperties;
    }

    [Authored] Type _type;
    [Authored] ActorTypeFields _actorTypeFields = new();
    [Authored] AgentProfile? _actorProfile;

    public AgentDescriptor? GetActorDescriptor(AgentDescriptor? interactor) => _type switch
    {
        Type.Interactor => interactor
            ?? FirstMate("Unable to return interactor ActorDescriptor, because it is 'NULL'. Falling back on 'First Mate'"),
        Type.ActorProfile => _actorProfile?.GetDescriptor()
            ?? FirstMate("Unable to return ActorDescriptor, ActorProfile is 'NULL'. Falling back on 'First Mate"),
        _ => ActorInRole(_actorTypeFields.ActorType, _actorTypeFields.QuestProperties),
    };

    static AgentDescriptor? ActorInRole(DialogueContext.ActorType role, QuestProperties? givenQuest)
    {
        // A pending, active or completed quest answers with its own giver, null included, without
        // the fallback. If the quest is unknown or failed, the dialogue context is asked for the
        // role instead.
        if (role == DialogueContext.ActorType.QuestGiver && StoryManager.TryGetQuest(givenQuest, out var quest))
            return quest.QuestGiver;
        return StoryManager.DialogueContext.GetActor(role)
            ?? FirstMate($"Unable to get actor of type {role}, falling back on 'First Mate'");
    }

    static AgentDescriptor? FirstMate(string reason)
    {
        Log.Error(reason);
        return StoryManager.DialogueContext.GetActor(DialogueContext.ActorType.FirstMate);
    }
}
