namespace WrackleGame;

/// <summary>Particles and other effects.</summary>
public sealed class EffectsManager : SceneBehaviour
{
    public void Initialize() { }
}
