namespace WrackleGame;

/// <summary>
/// Keeps a sequence of states from beginning again: its first state blocks, and its last one frees as it is left.
/// </summary>
public sealed class LoopBlockerScript : StateBehaviour
{
    public const string Parameter = "LoopBlocker";

    [Authored] bool _blockState = true;

    public override void OnStateEnter(Animator animator, ClipState state)
    {
        if (_blockState) animator.SetInt(Parameter, 1);
    }

    public override void OnStateExit(Animator animator, ClipState state)
    {
        if (!_blockState) animator.SetInt(Parameter, 0);
    }
}
