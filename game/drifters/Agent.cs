namespace WrackleGame;

/// <summary>A drifter.</summary>
public class Agent : SceneBehaviour, IPersistentReference
{
    public bool IsSleeping { get; set; }

    public int PersistentIndex { get; set; } = -1;
}
