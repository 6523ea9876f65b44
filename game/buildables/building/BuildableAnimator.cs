/*
 * Plays states on a building's animator and carries the current one through a save. Until
 * Initialize has supplied an animator, or once that animator is gone, HasParameter answers false
 * and the playing methods do nothing. The persistent record copies the state's name and normalized
 * time when it is created, so its Restore has an effect only after the new building's animator has
 * been handed over.
 */
namespace WrackleGame;

/// <summary>The handle on the animator inside a building's visual.</summary>
public sealed class BuildableAnimator : Component
{
    public Animator? Animator { get; private set; }

    public void Initialize(Animator? animator) => Animator = animator;

    public bool HasParameter(string name) => Animator.Exists() && Animator.Has(name);

    public void Play(string state) => Animator.OrNull()?.Play(state);

    public void RestoreAnimatorState(string state, float normalizedTime) => Animator.OrNull()?.Play(state, normalizedTime);

    public void ResetAnimation(string defaultState)
    {
        if (!Animator.Exists()) return;
        Animator.Play(defaultState);
        // Only Int parameters return to their defaults; other kinds keep their values.
        foreach (var parameter in Animator.Table?.Parameters ?? [])
            if (parameter.Kind == ParameterKind.Int) Animator.SetInt(parameter.Name, (int)parameter.Default);
    }
}

[Serializable]
public sealed class BuildableAnimatorPersistentData(Animator animator)
{
    public string State = animator.StateName;
    public float NormalizedTime = animator.NormalizedTime;

    /// <summary>None for a building that has no animator.</summary>
    public static BuildableAnimatorPersistentData? Create(Buildable buildable) =>
        buildable.BuildableAnimator.OrNull()?.Animator.OrNull() is { } animator ? new(animator) : null;

    public void Restore(Buildable buildable) => buildable.BuildableAnimator.OrNull()?.RestoreAnimatorState(State, NormalizedTime);
}
