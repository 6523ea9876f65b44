using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum MoraleCategoryId { None = 0, Depressed = 1, Unhappy = 2, Neutral = 3, Happy = 4, Ecstatic = 5 }

/// <summary>The scale of morale and its bands.</summary>
public sealed class MoraleProperties : Asset
{
    [Authored] MoraleCategory[] _categories = [];
    [Authored] RangedInt _moraleRange = new(-50, 50);
    [Authored] int _moraleNeedCap = 10;

    /// <summary>From the lowest band upwards.</summary>
    public IReadOnlyList<MoraleCategory> Categories => _categories;

    public RangedInt MoraleRange => _moraleRange;
    public int MoraleNeedCap => _moraleNeedCap;

    /// <summary>The last band that the level has reaches the top, whatever the rounded widths add up to.</summary>
    public bool TryReturnCategory(int morale, int currentLevel, int maxLevel,
        [NotNullWhen(true)] out MoraleCategory? category, out int index)
    {
        var progress = maxLevel == 0 ? 1 : ((float)currentLevel / maxLevel).Clamp01();
        var total = 0;
        foreach (var band in _categories)
            if (band.IsAvailable(currentLevel)) total += band.ReturnCurrentSize(progress);
        morale = Math.Max(morale, _moraleRange.Minimum);
        (category, index) = (null, _categories.Length);
        for (int i = 0, start = _moraleRange.Minimum; i < _categories.Length; i++)
        {
            if (!_categories[i].IsAvailable(currentLevel)) continue;
            (category, index) = (_categories[i], i);
            var share = total == 0 ? 0 : (float)category.ReturnCurrentSize(progress) / total;
            var end = start + Numbers.RoundToInt(share * (_moraleRange.Maximum - _moraleRange.Minimum));
            if (morale < end || morale == start) break;
            start = end;
        }
        return category is not null;
    }
}

/// <summary>A band of morale, and what it does to a drifter's work.</summary>
public sealed class MoraleCategory
{
    [Authored] public MoraleCategoryId Id;

    /// <summary>Against the other bands: at the first level and at the last.</summary>
    [Authored] public RangedInt Size = new(1, 1);

    [Authored] public float ExperienceMultiplier = 1;
    [Authored] public float SpeedMultiplier = 1;
    [Authored] public Color Color = Color.White;
    [Authored] public int MinimumLevel;
    [Authored] public Sprite? Icon;
    [Authored] public TermRef Name;

    public bool IsAvailable(int currentLevel) => currentLevel >= MinimumLevel;

    public int ReturnCurrentSize(float lerp) => Numbers.RoundToInt(Numbers.Lerp(Size.Minimum, Size.Maximum, lerp));
}
