using Keel;

namespace WrackleGame;

/// <summary>Another showroom behind this one.</summary>
public sealed class Backdrop : Component
{
    [Authored] string _scene = "";

    protected override void OnStarted() => Scenes.Load(_scene, additive: true);
}
