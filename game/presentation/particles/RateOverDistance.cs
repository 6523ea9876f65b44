namespace WrackleGame;

/// <summary>A wake: the faster the boat, the more foam for each metre.</summary>
public sealed class RateOverDistance : Component
{
    /// <summary>Multiplies the births of the particles' look.</summary>
    [Authored] RangedFloat _rateOverTime = new(1, 1);

    public void SetParticleSpeed(float speedModifier)
    {
        if (TryGet<Particles>(out var particles)) particles.Strength = _rateOverTime.Evaluate(0.5f) * speedModifier;
    }
}
