/*
 * On being enabled and in each late frame, evaluates the gradients at the time manager's day-night
 * blend and writes each colour to the renderer under its property name.
 */
namespace WrackleGame;

/// <summary>Gives the renderer beside it colours that follow the day-night blend.</summary>
public sealed class CircadianMaterial : SceneBehaviour
{
    public readonly record struct ColorProperty([field: Authored] string Property, [field: Authored] ColorGradient Gradient);

    [Authored] ColorProperty[] _colorProperties = [];

    protected override void OnEnabled() => UpdateProperties();

    protected override void OnLateFrame() => UpdateProperties();

    public void UpdateProperties()
    {
        // Without a time manager or a renderer the colours stay as last set.
        if (GameManager.TimeManager is not { } time || Get<MeshRenderer>() is not { } renderer) return;
        foreach (var (name, gradient) in _colorProperties)
            renderer.Values.Set(name, gradient.Evaluate(time.ReturnDayNightBlend()));
    }
}
