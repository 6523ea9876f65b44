namespace WrackleGame;

public enum MoraleCategoryId { None = 0, Depressed = 1, Unhappy = 2, Neutral = 3, Happy = 4, Ecstatic = 5 }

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
    [Authored] public TermRef EffectTooltip = new("Morale_Band_Effect");
    [Authored] public TermRef RangeTooltip = new("Morale_Band_Range");

    /// <summary>The band's colour, dark enough to be read on paper.</summary>
    public Color TextColor => Color.Lerp(Color, Color.Black, 0.45f);

    public bool IsAvailable(int currentLevel) => currentLevel >= MinimumLevel;

    public int ReturnCurrentSize(float lerp) => Numbers.RoundToInt(Numbers.Lerp(Size.Minimum, Size.Maximum, lerp));

    /// <summary>Of all the bands that the level has.</summary>
    public static int ReturnSize(IReadOnlyList<MoraleCategory> moraleCategories, int currentLevel, int maximumLevel)
    {
        var total = 0;
        for (var i = 0; i < moraleCategories.Count; i++)
            if (moraleCategories[i].IsAvailable(currentLevel))
                total += moraleCategories[i].ReturnCurrentSize(Progress(currentLevel, maximumLevel));
        return total;
    }

    /// <summary>Its width in points of morale.</summary>
    public int ReturnRelativeSize(int level, int maxLevel, IReadOnlyList<MoraleCategory> moraleCategories, RangedInt moraleRange)
    {
        var total = ReturnSize(moraleCategories, level, maxLevel);
        var share = total == 0 ? 0 : (float)ReturnCurrentSize(Progress(level, maxLevel)) / total;
        return Numbers.RoundToInt(share * Math.Abs(moraleRange.Maximum - moraleRange.Minimum));
    }

    static float Progress(int level, int maxLevel) => maxLevel == 0 ? 1 : ((float)level / maxLevel).Clamp01();
}
