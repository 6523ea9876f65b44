namespace WrackleGame;

/// <summary>The tools are put away when the state ends.</summary>
public sealed class OnExitToolClearBehaviour : StateBehaviour
{
    public override void OnStateExit(Animator animator, ClipState state) =>
        animator.GetInParents<AnimationTools>().OrNull()?.ClearAnimationTools();
}

/// <summary>The end of the state is a moment that tasks wait for.</summary>
public sealed class OnExitDrifterRigEventBehaviour : StateBehaviour
{
    [Authored] DrifterRigEventType _eventType = null!;

    public override void OnStateExit(Animator animator, ClipState state)
    {
        if (animator.GetInParents<AnimationTools>().OrNull() is { } tools) _eventType.Dispatch(tools);
    }
}
