namespace WrackleGame;

/// <summary>Plays the effects that the rules ask for by name.</summary>
public sealed class EffectsManager : SceneBehaviour
{
    static ParticleEffect[] Effects => GameSettings.Installed?.FXSettings.ParticleEffects ?? [];

    public void Initialize()
    {
        foreach (var effect in Effects) effect.Initialize();
    }

    /// <summary>The first effect that answers the trigger plays. Without a parent the position is one in the world.</summary>
    public static bool ActivateEffect(EffectTrigger trigger, Transform? parent, Vector3 localPosition)
    {
        foreach (var effect in Effects)
            if (effect.Activate(trigger, parent, localPosition)) return true;
        return false;
    }
}

public enum EffectTrigger { None = 0, Splash = 1, BuildingFinished = 2 }
