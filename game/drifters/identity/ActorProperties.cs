namespace WrackleGame;

public enum ActorType { Agent = 0, Seagull = 1 }

/// <summary>What all creatures of one kind share.</summary>
public abstract class ActorProperties : Asset
{
    [Authored] ActorType _actorType;

    public ActorType ActorType => _actorType;

    public virtual void Initialize() { }
}
