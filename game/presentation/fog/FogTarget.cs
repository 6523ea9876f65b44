namespace WrackleGame;

/// <summary>Offers a fog to the <see cref="FogController"/>, which asks again in every frame of a transition.</summary>
public abstract class FogTarget : Component
{
    public abstract GlobalFogDefinition? GetCurrentFogDefinition();
}

public class FogTargetBasic : FogTarget
{
    /// <summary>Counts instead of the definition below.</summary>
    [Authored] public GlobalFogDefinitionScriptableObject? TargetFogDefinitionScriptableObject;
    [Authored] public GlobalFogDefinition TargetFogDefinition = new();

    public override GlobalFogDefinition GetCurrentFogDefinition() =>
        TargetFogDefinitionScriptableObject?.FogDefinition ?? TargetFogDefinition;
}

public enum EFogTargetTransitionMode { Linear = 0, EaseIn = 1, EaseOut = 2, Curve = 3 }

public sealed record FogTargetTransitionParams(
    float BlendTime = 0, EFogTargetTransitionMode TransitionMode = EFogTargetTransitionMode.Linear,
    float TransitionBlendExponent = 2)
{
    public Curve TransitionCurve { get; init; } = Curve.EaseInOut(0, 0, 1, 1);

    public float WeightAfter(float seconds)
    {
        if (seconds >= BlendTime) return 1;
        var progress = seconds / BlendTime;
        return TransitionMode switch
        {
            EFogTargetTransitionMode.EaseIn => MathF.Pow(progress, TransitionBlendExponent),
            EFogTargetTransitionMode.EaseOut => MathF.Pow(progress, 1 / TransitionBlendExponent),
            EFogTargetTransitionMode.Curve => TransitionCurve.Evaluate(progress).Clamp01(),
            _ => progress,
        };
    }
}

/// <summary>A wish for a fog. Of one frame's wishes the highest priority wins.</summary>
public sealed record PendingFogTarget(
    FogTarget? TargetFogTarget, FogTargetTransitionParams? TransitionParams = null, int Priority = -1,
    bool KeepFogUpdateActiveAfterBlend = false, bool SetFlags = false);
