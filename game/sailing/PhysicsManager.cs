namespace WrackleGame;

/// <summary>Currents, and how fast the world moves by.</summary>
public sealed class PhysicsManager : SceneBehaviour
{
    public void Initialize() { }
}
