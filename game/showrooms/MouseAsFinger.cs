namespace WrackleGame;

/// <summary>From here on, until the game ends, the mouse touches the screen.</summary>
public sealed class MouseAsFinger : Component
{
    protected override void OnCreated() => Devices.IsMouseFinger = true;
}
