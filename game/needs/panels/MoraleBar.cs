/*
 * Draws the morale scale as coloured bands with sliders for the current morale and mood, and gives
 * the bands tooltips. The sliders move every frame, while UpdateMorale rebuilds the bands only for
 * another Morale or another need. Each band hands its category and the drifter to a
 * MoraleCategoryTooltip, which builds its text when asked.
 */
namespace WrackleGame;

/// <summary>The bands of morale, with a needle where the drifter stands and a mark where it is heading.</summary>
public sealed class MoraleBar : MoraleWidget
{
    [Authored] ImageThresholdBar _thresholdBar = null!;
    [Authored] FillField _moraleSlider = null!, _moodSlider = null!;

    (Morale? Morale, int Need) _laidOutFor;

    protected override void OnFrame()
    {
        if (Agent.OrNull()?.Morale is not { } morale) return;
        var range = morale.Properties.MoraleRange;
        // Turns the morale into a share of the range: on a scale from -100 to 100, a morale of 50
        // gives 0.75.
        _moraleSlider.Value = Numbers.InverseLerp(range.Minimum, range.Maximum, morale.CurrentMoraleFloat);
        _moodSlider.Value = Numbers.InverseLerp(range.Minimum, range.Maximum, morale.CurrentMood);
    }

    // Laid out only when the bands change, or an open tooltip would close with every point of morale.
    protected override void UpdateMorale(Morale morale)
    {
        if (_laidOutFor == (morale, morale.MoraleNeed)) return;
        _laidOutFor = (morale, morale.MoraleNeed);
        var (scale, maxLevel) = (morale.Properties, Agent!.Attributes.MaximumDrifterLevel);
        // The mood mark only has a meaning where morale moves towards mood, so other styles hide
        // it.
        _moodSlider.SceneObject.SetActive(scale.Style == MoraleStyle.MoodIsMoraleTarget);
        _thresholdBar.Clear();
        foreach (var category in scale.Categories.Where(category => category.IsAvailable(morale.MoraleNeed)))
        {
            var width = category.ReturnRelativeSize(morale.MoraleNeed, maxLevel, scale.Categories, scale.MoraleRange);
            var band = _thresholdBar.Add(width);
            band.Color = category.Color;
            // A band without a tooltip component is still drawn and coloured.
            band.Get<MoraleCategoryTooltip>()?.Initialize(category, Agent);
        }
    }
}

public sealed class MoraleCategoryTooltip : Tooltip
{
    const StringComparison AnyCase = StringComparison.OrdinalIgnoreCase;

    MoraleCategory? _moraleCategory;
    Agent? _agent;

    public void Initialize(MoraleCategory category, Agent agent) =>
        (_moraleCategory, _agent, LocalizedText) = (category, agent, category.Name);

    protected override string ParsedText()
    {
        // Empty until Initialize has run, and again once the drifter is gone.
        if (_moraleCategory is not { } band || !_agent.Exists()) return "";
        var color = band.TextColor.ToHex();
        var text = $"<style=\"Tooltip Name\">{base.ParsedText()}</style>\n"
            + band.EffectTooltip.Text.Replace("%SPEED%", $"<color=#{color}>{band.SpeedMultiplier:0%}</color>", AnyCase);
        var (morale, maxLevel) = (_agent.Morale, _agent.Attributes.MaximumDrifterLevel);
        // A category without limits at this need and level gets no range line.
        if (!morale.Properties.TryReturnCategoryLimits(morale.MoraleNeed, maxLevel, band, out var limits)) return text;
        // The replacements run over the whole text, so the placeholders also work in the effect
        // part. The format always shows a sign: 25 becomes +25 and 0 becomes +0.
        return $"{text}\n{band.RangeTooltip.Text}"
            .Replace("%MINIMUM%", $"{limits.Minimum:+0;-0}", AnyCase).Replace("%MAXIMUM%", $"{limits.Maximum:+0;-0}", AnyCase);
    }
}
