namespace WrackleGame;

/// <summary>Work in which items change hands, each when the drifter's clip says so.</summary>
public abstract class ItemHandlingTask : TaskBase
{
    [Authored] public DrifterRigEventType? AnimationEventType;

    public override DrifterRigEventType? AwaitedMarker => AnimationEventType;
}
