using System.Collections;

namespace WrackleGame;

/// <summary>Debris within reach that floats as its look's physics say, and so can rock and be poked.</summary>
public sealed class PhysicsWrackle : Wrackle
{
    [Authored] PhysicsController _physicsController = null!;

    public override bool Initialize(WrackleProperties? properties, int visualPrefabIndex)
    {
        if (!base.Initialize(properties, visualPrefabIndex)) return false;
        if (Properties.PhysicsProperties is { } physics) _physicsController.Initialize(VisualPrefab.SceneObject, physics);
        return true;
    }

    protected override IEnumerator ThrowCoroutine(ThrowProperties flight)
    {
        _physicsController.Enabled = false;
        yield return base.ThrowCoroutine(flight);
        _physicsController.Enabled = true;
    }
}
