namespace WrackleGame;

/// <summary>The sounds of entering and leaving an animator's state.</summary>
public sealed class AudioTrigger : StateBehaviour
{
    [Authored] SoundEvent? _audioOnEnter, _audioOnExit;

    public override void OnStateEnter(Animator animator, ClipState state) => AudioManager.Play(_audioOnEnter, animator.Transform);

    public override void OnStateExit(Animator animator, ClipState state) => AudioManager.Play(_audioOnExit, animator.Transform);
}
