using System.Collections;

namespace WrackleGame;

/// <summary>Debris that is only seen, such as the item that flies from a shelf into a drifter's hands.</summary>
public sealed class NonInteractableWrackle : WrackleBehaviour
{
    public override bool Interactable => false;

    public override void Throw(ThrowProperties throwProperties) => StartRoutine(FlyAndVanish(throwProperties));

    IEnumerator FlyAndVanish(ThrowProperties flight)
    {
        yield return ThrowMovement(flight);
        WracklePool.Instance.Release(this);
    }
}
