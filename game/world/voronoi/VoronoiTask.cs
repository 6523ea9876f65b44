namespace WrackleGame;

/// <summary>Computes a tile's diagram on a worker thread.</summary>
public sealed class VoronoiTask(IReadOnlyList<Vector2> sites, Rect bounds) : ThreadPoolManager.ITask
{
    Voronoi? _diagram;
    Exception? _exception;
    volatile bool _completed;

    public bool Completed => _completed;

    public void ThreadPoolWaitCallback(object? state)
    {
        try { _diagram = Voronoi.Generate(sites, bounds); }
        catch (Exception error) { _exception = error; }
        _completed = true;
    }

    /// <summary>Nothing to do: the routine that waits takes the diagram, or the failure.</summary>
    public void VessaCompletedCallback() { }

    public Voronoi ReturnDiagram() => _diagram ?? throw new InvalidOperationException("The tile has no diagram", _exception);
}
