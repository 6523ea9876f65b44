namespace WrackleGame;

/// <summary>Puts a target's marker into the construction graph when it is asked to.</summary>
public sealed class TargetActivator : Component
{
    [Authored] public Target Target = null!;

    public void ActivateTarget() => Target.PrimaryMarker.OrNull()?.AddToConstructionGraph(logWarning: true);
}
