namespace WrackleGame;

/// <summary>Destroys its object after some seconds of game time.</summary>
public sealed class Lifetime : Component
{
    [Authored] public float SecondsLeft;

    protected override void OnFrame()
    {
        SecondsLeft -= Clock.Delta;
        if (SecondsLeft <= 0) SceneObject.Destroy();
    }
}
