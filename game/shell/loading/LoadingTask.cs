using System.Collections;

namespace WrackleGame;

/// <summary>A unit of work behind the loading bar.</summary>
public interface ILoadingTask
{
    /// <summary>How many steps of the bar it takes.</summary>
    int Weight { get; }

    string? DebugId { get; }

    /// <summary>Does one step; false when nothing was left to do.</summary>
    bool Run();
}

public sealed class LoadingTask(Action action, string? debugId = null) : ILoadingTask
{
    bool _completed;

    public int Weight => 1;
    public string? DebugId => debugId;

    public bool Run()
    {
        if (_completed) return false;
        action();
        return _completed = true;
    }
}

/// <summary>The same work for each index, one a frame.</summary>
public sealed class LoadingTaskEnumerator(Action<int> callback, int count) : ILoadingTask
{
    int _index;

    public int Weight => count;
    public string? DebugId => null;

    public bool Run()
    {
        if (_index >= count) return false;
        callback(_index++);
        return true;
    }
}

public sealed class LoadingTaskUpdateLabel(string label) : ILoadingTask
{
    public int Weight => 0;
    public string? DebugId => null;

    public bool Run()
    {
        new LoadingEvent(label).Dispatch();
        return false;
    }
}
