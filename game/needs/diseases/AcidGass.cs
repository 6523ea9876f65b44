namespace WrackleGame;

/// <summary>A disease that the whole town has to smell.</summary>
public sealed class AcidGass : Disease
{
    [Authored] AcidGassMoraleEfect _effect = null!;

    public override string GetEffectDescription() =>
        base.GetEffectDescription().Replace("%MORALE_EFFECT%", _effect.ReturnDescription(), StringComparison.OrdinalIgnoreCase);
}
