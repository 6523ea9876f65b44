/*
 * Shows a picture with a text beside it as one row, which can lead to another page. Read collects
 * the fields step by step, and ShowRow of the base class sets up picture, background and link.
 */
using System.Numerics;

namespace WrackleGame;

public sealed class LabelledImageWidget : LabelledWidget<LabelledImageWidget.Parameters>
{
    public sealed record Parameters(string Text = "", Sprite? Sprite = null, Vector2 Dimensions = default, string Link = "",
        Sprite? BackgroundSprite = null, Color BackgroundColor = default)
        : LabelledParameters(Sprite, Link, BackgroundSprite, BackgroundColor)
    {
        public override IEnumerable<string> Words => [Text];
    }

    [Authored] Label _text = null!;

    protected override void Show(Parameters parameters)
    {
        _text.Text = parameters.Text;
        ShowRow(parameters, parameters.Dimensions, _text);
    }

    /// <summary>After a fault it shows what was read until then.</summary>
    protected override Parameters Read(Dictionary<string, object?> json)
    {
        // Used for width and height alike, as one is useless without the other.
        const string noSize = "Labelled Image Widget must have valid dimensions.";
        if (!json.Expect<string>("image", "Labelled Image Widget must have Sprite.", out var image)) return new();
        var read = new Parameters(Sprite: JSONExtensions.LoadSprite(image));
        if (!json.Expect<string>("text", "Labelled Image must have valid text.", out var term)) return read;
        read = read with { Text = Texts.Get(term) };
        // If either is missing, Dimensions keeps its default of zero by zero, though a valid width
        // was read.
        if (!json.Expect<long>("width", noSize, out var width) || !json.Expect<long>("height", noSize, out var height))
            return read;
        // Background and link come last, so a row with an earlier fault has neither and can't be
        // clicked.
        return WithOptions(read with { Dimensions = new(width, height) }, json);
    }
}
