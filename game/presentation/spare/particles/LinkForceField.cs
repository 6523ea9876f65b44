namespace WrackleGame;

/// <summary>Turns an emitter into the wind. How far the wind carries its particles is their look's business.</summary>
public sealed class LinkForceField : Component
{
    [Authored] float _rotationSpeed = 5;

    protected override void OnFrame()
    {
        var wind = Particles.Wind.Value;
        if (wind.LengthSquared() <= 0.001f) return;
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, Angles.LookRotation(wind),
            (_rotationSpeed * Clock.Delta).Clamp01());
    }
}
