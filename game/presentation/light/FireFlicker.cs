namespace WrackleGame;

/// <summary>Lets the light beside it flicker like a flame.</summary>
public sealed class FireFlicker : Component
{
    /// <summary>Real seconds. However fast the game runs, nothing flashes more than three times a second.</summary>
    const float ShortestInterval = 1 / 3f;

    [Authored] RangedFloat _intensity = new(1.6f, 2.2f), _range = new(6, 7);
    [Authored] float _timer = ShortestInterval;

    // Dice of its own: a flame must not change what the game's dice roll.
    readonly Dice _dice = new(1);
    float _countdown;

    protected override void OnFrame()
    {
        _countdown -= Math.Min(Clock.Delta, Clock.UnscaledDelta);
        if (_countdown > 0 || Get<Light>() is not { } light) return;
        _countdown = Math.Max(_timer, ShortestInterval);
        (light.Intensity, light.Range) = (_intensity.Evaluate(_dice.Range(0f, 1f)), _range.Evaluate(_dice.Range(0f, 1f)));
    }
}
