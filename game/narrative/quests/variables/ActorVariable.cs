using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Casts a drifter of the story in a role of the quest's talks.</summary>
public sealed class ActorVariable : QuestVariableBase
{
    [Authored] DialogueContext.ActorType _actorType;
    [Authored] AgentProfile? _actorProfile;

    public override QuestVariableType Type => QuestVariableType.Actor;

    public DialogueContext.ActorType ActorType => _actorType;

    public override bool ConditionsAreMet(QuestProperties questProperties)
    {
        if (_actorProfile is null)
            Log.Error($"Actor variable conditions for quest '{questProperties}' are not met, Actor Profile is NULL!");
        return _actorProfile is not null;
    }

    public override T? Get<T>() where T : class => _actorProfile as T ?? _actorProfile?.GetDescriptor() as T;

    public bool TryGetActorDescriptor(DialogueContext.ActorType actorType, [NotNullWhen(true)] out AgentDescriptor? descriptor) =>
        (descriptor = actorType == _actorType ? _actorProfile?.GetDescriptor() : null) is not null;
}
