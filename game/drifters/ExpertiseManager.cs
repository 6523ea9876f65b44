namespace WrackleGame;

/// <summary>What drifters become good at.</summary>
public sealed class ExpertiseManager : SceneBehaviour
{
    public void Initialize() { }
}
