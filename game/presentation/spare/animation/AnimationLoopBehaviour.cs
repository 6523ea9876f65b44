namespace WrackleGame;

/// <summary>Ends a loop of work so that it takes "Transition Time" seconds together with the clips before and after it.</summary>
public sealed class AnimationLoopBehaviour : StateBehaviour
{
    [Authored] PoseClip? _enterClip, _exitClip;
    [Authored] string _triggerName = "";

    float _secondsLeft;

    public override void OnStateEnter(Animator animator, ClipState state)
    {
        _secondsLeft = animator.GetFloat("Transition Time") - (_enterClip?.Length ?? 0) - (_exitClip?.Length ?? 0);
        if (_secondsLeft < 0)
            Log.Error($"Entered animation state {state.Name} but the enter and exit length is longer than the loop time.",
                animator);
    }

    public override void OnStateUpdate(Animator animator, ClipState state)
    {
        _secondsLeft -= Clock.Delta;
        if (_secondsLeft <= 0) animator.SetTrigger(_triggerName);
    }
}
