namespace WrackleGame;

/// <summary>
/// A grid of its own, apart from the graph manager's: for trying shapes out with <see cref="PolygonBehaviour"/>.
/// </summary>
public sealed class GridBehaviour : Component
{
    [Authored] public Grid Grid = new();

    protected override void OnStarted() => Grid.Initialize();
}
