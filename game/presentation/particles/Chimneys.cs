using Keel;

namespace WrackleGame;

/// <summary>Lets smoke rise from every chimney of the model on this object.</summary>
public sealed class Chimneys : Component
{
    [Authored] ParticleLook _smoke = null!;

    protected override void OnStarted()
    {
        foreach (var chimney in Get<ModelView>()?.Layout.Smokes ?? [])
        {
            var smoke = new SceneObject("Smoke", Transform);
            smoke.Transform.LocalPosition = chimney;
            var particles = smoke.Add<Particles>();
            particles.Look = _smoke;
            particles.Play();
        }
    }
}
