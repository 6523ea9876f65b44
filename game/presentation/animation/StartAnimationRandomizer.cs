namespace WrackleGame;

/// <summary>Starts the animator somewhere in its clip, so that things of one kind don't move in step.</summary>
public sealed class StartAnimationRandomizer : Component
{
    protected override void OnStarted()
    {
        if (Get<Animator>() is { StateName.Length: > 0 } animator) animator.Play(animator.StateName, Dice.Shared.Fraction());
    }
}
