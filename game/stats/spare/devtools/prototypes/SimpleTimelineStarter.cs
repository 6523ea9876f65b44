namespace WrackleGame;

/// <summary>A key plays a timeline from its beginning.</summary>
public sealed class SimpleTimelineStarter : Component
{
    [Authored] Timeline _director = null!;
    [Authored] Key _startKey = Key.K;

    protected override void OnFrame()
    {
        if (Keyboard.WentDown(_startKey)) _director.Play();
    }
}
