using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>How the morale follows the mood.</summary>
public enum MoraleStyle { MoodIsMorale = 0, AddMoodToMorale = 1, MoodIsMoraleTarget = 2 }

/// <summary>The scale of morale, its bands, and all that bears on it.</summary>
public sealed class MoraleProperties : Asset, IChecked
{
    [Authored] MoraleStyle _style;
    [Authored] bool _subtractNeed = true;
    [Authored] MoraleEffect[] _moralEffectProperties = [];
    [Authored] MoraleCategory[] _categories = [];
    [Authored] RangedInt _moraleRange = new(-50, 50);
    [Authored] int _moraleNeedCap = 10;

    /// <summary>Points an hour.</summary>
    [Authored] float _moraleTargetSpeed = 10;

    public MoraleStyle Style => _style;
    public bool SubtractNeed => _subtractNeed;
    public IReadOnlyList<MoraleEffect> MoralEffectProperties => _moralEffectProperties;

    /// <summary>From the lowest band upwards.</summary>
    public IReadOnlyList<MoraleCategory> Categories => _categories;

    public RangedInt MoraleRange => _moraleRange;
    public int MoraleNeedCap => _moraleNeedCap;

    /// <summary>Where the morale stands so many hours later.</summary>
    public float Follow(float morale, int mood, float hours) => _style switch
    {
        MoraleStyle.AddMoodToMorale => Clamp(morale + mood * hours),
        MoraleStyle.MoodIsMoraleTarget => Numbers.MoveTowards(morale, Clamp(mood), _moraleTargetSpeed * hours),
        _ => mood,
    };

    /// <summary>The last band that the level has reaches the top, whatever the rounded widths add up to.</summary>
    public bool TryReturnCategory(int morale, int currentLevel, int maxLevel,
        [NotNullWhen(true)] out MoraleCategory? category, out int index)
    {
        morale = (int)Clamp(morale);
        (category, index) = (null, _categories.Length);
        for (int i = 0, start = _moraleRange.Minimum; i < _categories.Length; i++)
        {
            if (!_categories[i].IsAvailable(currentLevel)) continue;
            (category, index) = (_categories[i], i);
            var end = start + category.ReturnRelativeSize(currentLevel, maxLevel, _categories, _moraleRange);
            if (morale < end || morale == start) break;
            start = end;
        }
        return category is not null;
    }

    /// <summary>The lowest and the highest morale of the band.</summary>
    public bool TryReturnCategoryLimits(int currentLevel, int maxLevel, MoraleCategory category, out RangedInt limits)
    {
        limits = new(0, 0);
        var bands = Array.FindAll(_categories, band => band.IsAvailable(currentLevel));
        if (!bands.Contains(category)) return false;
        var start = _moraleRange.Minimum + bands.TakeWhile(band => band != category).Sum(WidthOf);
        limits = new(start, category == bands[^1] ? _moraleRange.Maximum : (int)Clamp(start + WidthOf(category) - 1));
        return true;

        int WidthOf(MoraleCategory band) => band.ReturnRelativeSize(currentLevel, maxLevel, _categories, _moraleRange);
    }

    public IEnumerable<string> FindFaults()
    {
        if (_subtractNeed && _moraleRange.Minimum >= 0) yield return "the range must reach below 0, since the need is subtracted";
        if (!Array.Exists(_categories, band => band.IsAvailable(0))) yield return "a beginner needs at least one band";
    }

    float Clamp(float morale) => Math.Clamp(morale, _moraleRange.Minimum, _moraleRange.Maximum);
}
