namespace WrackleGame;

/// <summary>
/// Hands queued work to worker threads once a frame, and completes it on the main thread when it is done. It outlives
/// scene loads, so that work under way always comes to its end.
/// </summary>
public sealed class ThreadPoolManager : Component
{
    public interface ITask
    {
        /// <summary>The worker body sets it last, failed or not; it must be readable from another thread.</summary>
        bool Completed { get; }

        /// <summary>The worker body. It catches its own failures and touches only its own data.</summary>
        void ThreadPoolWaitCallback(object? state);

        /// <summary>On the main thread.</summary>
        void VessaCompletedCallback();
    }

    static readonly PerProcess<ThreadPoolManager?> Current = new(() => null);

    readonly List<ITask> _waiting = [];
    readonly List<ITask> _handedOut = [];

    /// <summary>False when the same task waits already.</summary>
    public static bool QueueTask(ITask task)
    {
        var manager = Current.Value.OrNull() ?? Make();
        if (manager._waiting.Contains(task)) return false;
        manager._waiting.Add(task);
        return true;
    }

    static ThreadPoolManager Make()
    {
        var manager = new SceneObject(nameof(ThreadPoolManager)).Add<ThreadPoolManager>();
        manager.SceneObject.KeepAcrossScenes();
        return Current.Value = manager;
    }

    protected override void OnFrame()
    {
        foreach (var task in _waiting)
        {
            _handedOut.Add(task);
            if (!task.Completed) Workers.Run(() => task.ThreadPoolWaitCallback(null));
        }
        _waiting.Clear();
    }

    protected override void OnLateFrame()
    {
        for (var i = _handedOut.Count - 1; i >= 0; i--)
        {
            var task = _handedOut[i];
            if (!task.Completed) continue;
            _handedOut.RemoveAt(i);
            try { task.VessaCompletedCallback(); }
            catch (Exception error) { Log.Exception(error, task); }
        }
    }
}
