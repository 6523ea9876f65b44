using Keel;

namespace WrackleGame;

/// <summary>A gentle sea for scenes without a running game.</summary>
public sealed class CalmSea : Component
{
    protected override void OnCreated() => Waves.Set(Waves.Calm);

    protected override void OnFrame() => Waves.Time += Clock.Delta;
}
