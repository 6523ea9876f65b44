namespace WrackleGame;

/// <summary>Something that hangs loose and swings when it is clicked.</summary>
public sealed class CranePhysics : Component, IPointerUpHandler
{
    [Authored] float _pokeForceMultiplier = 0.1f;

    public void OnPointerUp(PointerEvent e)
    {
        if (Get<Body>() is { } body && CameraController.Instance is { } camera && GameManager.Settings is { } settings)
            body.AddImpulse(camera.Transform.Forward * (settings.PokeForce * _pokeForceMultiplier));
    }
}
