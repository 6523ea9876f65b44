namespace WrackleGame;

// An objective that lasts and asks for goods: what the town uses up otherwise is asked for again.
public abstract partial class QuestObjectiveBase
{
    public virtual bool IsSupplied => IsCompleted();

    /// <summary>What the town has of them, or all once what they are for has been supplied.</summary>
    protected int CountGoods(ItemProperties goods, int amount) =>
        Aim?.IsSupplied == true ? amount : Math.Min(ResourceManager.CountExpectedItems(goods), amount);

    protected void WatchGoods(ItemProperties goods, int amount)
    {
        var reported = CountGoods(goods, amount);
        Listen(GameEventType.CommunityInventoryUpdated, _ =>
        {
            var count = CountGoods(goods, amount);
            if (count == reported) return;
            reported = count;
            ReportProgress();
        });
    }
}
