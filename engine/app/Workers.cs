using System.Collections.Concurrent;

namespace Keel;

/// <summary>Work beside the game's thread. Completions come back on it, after the late frame hooks.</summary>
public static class Workers
{
    static readonly PerProcess<ConcurrentQueue<Action>> Completed = new(() => new());

    /// <summary>Headless the work runs inside the call and completes in the same frame: tests stay exact.</summary>
    public static readonly PerProcess<bool> RunInline = new(() => false);

    /// <summary>The work reads only its own data and what is published whole. A failure reaches the completion.</summary>
    public static void Run(Action work, Action<Exception?>? completed = null)
    {
        var queue = Completed.Value;
        if (RunInline.Value) Execute();
        else ThreadPool.UnsafeQueueUserWorkItem(_ => Execute(), null);

        void Execute()
        {
            Exception? failure = null;
            try { work(); }
            catch (Exception error) { failure = error; }
            queue.Enqueue(() =>
            {
                if (completed is not null) completed(failure);
                else if (failure is not null) Log.Exception(failure);
            });
        }
    }

    internal static void Complete()
    {
        // Only what is done now: a completion may queue more.
        for (var count = Completed.Value.Count; count > 0 && Completed.Value.TryDequeue(out var completion); count--)
        {
            try { completion(); }
            catch (Exception error) { Log.Exception(error, completion.Target); }
        }
    }
}
