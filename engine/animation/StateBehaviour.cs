namespace Keel;

/// <summary>Code that sits on a state of an <see cref="AnimatorTable"/>. Each animator works on a copy of its own.</summary>
public abstract class StateBehaviour
{
    public virtual void OnStateEnter(Animator animator, ClipState state) { }

    /// <summary>Once a frame while the state plays.</summary>
    public virtual void OnStateUpdate(Animator animator, ClipState state) { }

    public virtual void OnStateExit(Animator animator, ClipState state) { }

    internal StateBehaviour Copy() => (StateBehaviour)MemberwiseClone();
}
