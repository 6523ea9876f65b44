namespace WrackleGame;

/// <summary>A screen effect is on while this component is.</summary>
public sealed class FullScreenShaderEnabler : Component
{
    [Authored] ScreenEffect? _rendererFeature;

    protected override void OnEnabled() => _rendererFeature?.SetActive(true);

    protected override void OnDisabled() => _rendererFeature?.SetActive(false);
}
