namespace WrackleGame;

/// <summary>Debris within the town's reach.</summary>
public class Wrackle : WrackleBehaviour, IPersistentReference
{
    /// <summary>What stands for it far away, and in the air.</summary>
    [Authored] public NonInteractableWrackle NonInteractablePrefab = null!;

    public override bool Interactable => true;
    public int PersistentIndex { get; set; } = -1;

    public override void Throw(ThrowProperties throwProperties) => StartRoutine(ThrowMovement(throwProperties));
}
