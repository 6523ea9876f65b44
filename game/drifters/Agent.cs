namespace WrackleGame;

/// <summary>A drifter.</summary>
public class Agent : SceneBehaviour, IPersistentReference
{
    public int PersistentIndex { get; set; } = -1;
}
