namespace WrackleGame;

/// <summary>Make so much a day, so many days running: of a type of item or, without one, of the listed items.</summary>
public sealed class DailyProductionAchievement : DayEndedAchievementBase
{
    public enum Comparison { Equal = 0, LargerThanOrEqual = 1 }

    [Authored] ItemType? _itemType;
    [Authored] ItemQuality? _minimumItemQuality;
    [Authored] ItemProperties[] _items = [];
    [Authored] Comparison _comparison;
    [Authored] int _requirement;
    [Authored] int _days = 1;

    protected override void OnDayEnded(DayEvent ended) =>
        UnlockIf(HeldForDays(ended, _days, report => IsEnough(report.CraftedResources.SumWhere(Counts))));

    bool Counts(ItemProperties item)
    {
        if (_itemType is null) return _items.Contains(item);
        if (item.ItemType != _itemType) return false;
        return _minimumItemQuality is null || item.Quality?.Value >= _minimumItemQuality.Value;
    }

    bool IsEnough(int amount) => _comparison switch
    {
        Comparison.Equal => amount == _requirement,
        Comparison.LargerThanOrEqual => amount >= _requirement,
        _ => throw new NotImplementedException($"Comparison '{_comparison}' of '{this}' is unknown."),
    };
}
