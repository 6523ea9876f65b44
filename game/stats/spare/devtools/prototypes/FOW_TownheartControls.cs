/*
 * Keeps a speed from frame to frame, changes it by the keys within a range, and moves the object
 * along its heading.
 */
namespace WrackleGame;

/// <summary>Sails by the arrow keys.</summary>
public sealed class FOW_TownheartControls : Component
{
    [Authored] float _acceleration = 1, _drag = 0.25f, _rotationSpeed = 1;
    [Authored] RangedFloat _velocityRange = new(-2.5f, 10);

    public float Velocity { get; private set; }

    protected override void OnFrame()
    {
        var seconds = Clock.Delta;
        // Up wins if both keys are held. With neither, drag brings the speed back towards 0 from
        // either side.
        if (Keyboard.IsHeld(Key.Up)) Velocity = MathF.Min(_velocityRange.Maximum, Velocity + _acceleration * seconds);
        else if (Keyboard.IsHeld(Key.Down)) Velocity = MathF.Max(_velocityRange.Minimum, Velocity - _acceleration * seconds);
        else Velocity = Numbers.MoveTowards(Velocity, 0, _drag * seconds);

        var helm = (Keyboard.IsHeld(Key.Right) ? 1 : 0) - (Keyboard.IsHeld(Key.Left) ? 1 : 0);
        // Turns before moving, so this frame's step already follows the new heading.
        Transform.Rotation *= Angles.FromEuler(0, helm * _rotationSpeed * seconds, 0);
        Transform.Position += Transform.Forward * Velocity * seconds;
    }
}
