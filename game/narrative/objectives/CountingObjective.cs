namespace WrackleGame;

/// <summary>
/// Counts events up to an amount. A count that was saved is kept; the kind is asked for one only at a fresh start.
/// </summary>
public abstract class CountingObjective : QuestObjectiveBase
{
    [Serializable]
    public sealed class CountData(CountingObjective objective) : PersistentData(objective)
    {
        readonly int _count = objective._count;

        public override bool TryRestore(IQuestObjective objective)
        {
            if (objective is not CountingObjective counting || !base.TryRestore(objective)) return false;
            counting._count = _count;
            return true;
        }
    }

    // Also what a save made during the acceptance talk holds.
    const int NotCounted = -1;

    [Authored] int _amount = 1;

    int _count = NotCounted;

    protected virtual int Count => _count;

    protected virtual int Goal => _amount;

    /// <summary>It is asked again after a load, in case the saved count is too low.</summary>
    protected virtual bool CatchesUp => false;

    public override bool IsCompleted() => base.IsCompleted() || Count >= Goal;

    public override bool TryGetProgressValues(out int currentValue, out int goalValue)
    {
        (currentValue, goalValue) = (base.IsCompleted() ? Goal : Count, Goal);
        return Goal > 1;
    }

    public override IQuestObjective.IPersistentData GetPersistentData() => new CountData(this);

    protected abstract int GetStartingCount();

    /// <summary>False when that is enough already.</summary>
    protected bool StartCounting()
    {
        if (_count == NotCounted || CatchesUp) _count = Math.Max(_count, GetStartingCount());
        return !InitializeIsCompleted();
    }

    protected void CountOne()
    {
        if (++_count >= Goal) SetCompleted(true, false);
        ReportProgress();
    }
}
