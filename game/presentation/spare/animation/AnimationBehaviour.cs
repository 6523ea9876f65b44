namespace WrackleGame;

/// <summary>
/// Gives a drifter's state its particles, such as the bubbles of a dive; one without any ends those of the state before.
/// </summary>
public sealed class AnimationBehaviour : StateBehaviour
{
    [Authored] int _randomAnimationRange;
    [Authored] float _timeBeforeRandomizing = 5;
    [Authored] SceneObject? _particlePrefab;

    /// <summary>Not again when the same state is entered twice in a row.</summary>
    [Authored] bool _playParticleOnce;

    /// <summary>Seconds; with 0 they last until another state ends them.</summary>
    [Authored] float _particleLifetime = 3;
    [Authored] bool _attachToParent = true;

    public override void OnStateEnter(Animator animator, ClipState state)
    {
        if (animator.GetInParents<MeshAnimator>() is not { } owner) return;
        if (owner.LastState != state) owner.ParticleAlreadyPlayed = false;
        owner.LastState = state;

        if (!_particlePrefab.Exists()) owner.ParticlePlaying.OrNull()?.Destroy();
        else if (!_playParticleOnce || !owner.ParticleAlreadyPlayed) Spawn(_particlePrefab, animator, owner);
    }

    public void RandomizeAnimation(Animator animator)
    {
        if (_randomAnimationRange <= 0 || animator.GetInParents<MeshAnimator>() is not { RandomAnimationEnabled: true } owner)
            return;
        owner.StartAnimationCounter(_timeBeforeRandomizing);
        animator.SetInt("RandomID", Dice.Shared.Range(1, _randomAnimationRange + 1));
    }

    void Spawn(SceneObject prefab, Animator animator, MeshAnimator owner)
    {
        // Nothing else would ever remove one that has no lifetime.
        if (owner.ParticlePlaying.OrNull() is { } last && !last.TryGet<Lifetime>(out _)) last.Destroy();
        var particles = prefab.Instantiate(animator.Transform.Position, Quaternion.Identity,
            _attachToParent ? animator.Transform : null);
        if (_particleLifetime > 0) particles.Add<Lifetime>().SecondsLeft = _particleLifetime;
        owner.ParticlePlaying = particles;
        if (_playParticleOnce) owner.ParticleAlreadyPlayed = true;
    }
}
