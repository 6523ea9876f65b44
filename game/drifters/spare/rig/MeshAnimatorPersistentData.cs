namespace WrackleGame;

/// <summary>Where in which clip a drifter is.</summary>
[Serializable]
public sealed class MeshAnimatorPersistentData(Agent agent)
{
    public AnimatorState AnimatorState = agent.DrifterRig.MeshAnimator.ReturnAnimatorState();
    public string StateName = agent.DrifterRig.MeshAnimator.Animator.StateName;
    public float NormalizedTime = agent.DrifterRig.MeshAnimator.Animator.NormalizedTime;

    /// <summary>At the end of the frame, after the drifter's job has set its activity.</summary>
    public void Restore(Agent restored) => FinalUpdate.RegisterEndOfFrameOneShot(() =>
        restored.OrNull()?.DrifterRig.MeshAnimator.RestoreAnimatorState(AnimatorState, StateName, NormalizedTime));
}
