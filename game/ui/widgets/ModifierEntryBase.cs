/*
 * Fills a row with the amount, description and icon of a modifier and colours it by whether the
 * change is good. Initialize reduces the modifier to its distance from neutral, and the sign of
 * that, turned round where less is better, picks the colours of text and background together.
 */
using System.Globalization;

namespace WrackleGame;

/// <summary>Something a row of a list can describe.</summary>
public interface IUIProperties
{
    string Name { get; }
    string Description { get; }
    Sprite? Icon { get; }
}

/// <summary>One effect on a drifter or a recipe: how much, what and why, coloured as good or bad news.</summary>
public abstract class ModifierEntryBase : UiElement
{
    public enum Mode
    {
        Default = 0,
        /// <summary>100 is neutral.</summary>
        PercentageAbsolute = 1,
        /// <summary>Given as 100 and the change, shown as the change.</summary>
        PercentageRelative = 2,
    }

    [Authored] Label _amountText = null!;
    [Authored] Label _descriptionText = null!;
    [Authored] Image _background = null!;
    [Authored] Image _icon = null!;
    [Authored(Default = "ink")] Ink _textNeutralColor = null!;
    [Authored(Default = "good")] Ink _textPositiveColor = null!;
    [Authored(Default = "bad")] Ink _textNegativeColor = null!;
    [Authored] Color _backgroundNeutralColor = Color.White;
    [Authored] Color _backgroundPositiveColor = Color.White;
    [Authored] Color _backgroundNegativeColor = Color.White;
    /// <summary>Less is better.</summary>
    [Authored] bool _invertColor;
    [Authored] Mode _mode;

    public Image Background => _background;

    public void Initialize(IUIProperties properties, int modifier)
    {
        // With 120, both percentage modes get a change of 20 and the good colours, but one shows
        // 120% and the other +20%. With 100 the change is 0 and the colours are neutral.
        var change = _mode == Mode.Default ? modifier : modifier - 100;
        _amountText.Text = _mode switch
        {
            Mode.PercentageAbsolute => Invariant(modifier) + "%",
            Mode.PercentageRelative => Signed(change) + "%",
            _ => Signed(change),
        };
        // Only the colour turns round: a change of -5 still reads -5, but counts as good.
        InitializeColor(_invertColor ? -Math.Sign(change) : Math.Sign(change));
        _descriptionText.Text = properties.Description;
        _icon.Sprite = properties.Icon;
        SceneObject.SetActive(true);
    }

    void InitializeColor(int goodness) => (_amountText.Ink, _background.Color) = goodness switch
    {
        > 0 => (_textPositiveColor, _backgroundPositiveColor),
        < 0 => (_textNegativeColor, _backgroundNegativeColor),
        _ => (_textNeutralColor, _backgroundNeutralColor),
    };

    /// <summary>
    /// A negative number brings its own sign and zero has none, so only the plus is added.
    /// </summary>
    static string Signed(int value) => value > 0 ? "+" + Invariant(value) : Invariant(value);

    /// <summary>
    /// Keeps the minus sign and digits the same whatever the language of the system.
    /// </summary>
    static string Invariant(int value) => value.ToString(CultureInfo.InvariantCulture);
}
