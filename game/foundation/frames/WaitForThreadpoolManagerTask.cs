namespace WrackleGame;

/// <summary>Lets a routine wait for a task's worker body. Run to its end in one call, the routine does the work itself.</summary>
public sealed class WaitForThreadpoolManagerTask(ThreadPoolManager.ITask task) : IWaited, IHurried
{
    public bool IsDone => task.Completed;

    public void FinishNow()
    {
        if (!task.Completed) task.ThreadPoolWaitCallback(null);
    }
}
