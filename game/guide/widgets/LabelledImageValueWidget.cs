/*
 * Reads one fact from a page file and shows it as a row, leaving picture, background and link to
 * ShowRow of the base class.
 */
namespace WrackleGame;

/// <summary>One fact: its sign, what it is called, and its figure.</summary>
public sealed class LabelledImageValueWidget : LabelledWidget<LabelledImageValueWidget.Parameters>
{
    public sealed record Parameters(string Label = "", string Value = "", Sprite? Sprite = null,
        float Height = 0, string Link = "",
        Sprite? BackgroundSprite = null, Color BackgroundColor = default)
        : LabelledParameters(Sprite, Link, BackgroundSprite, BackgroundColor)
    {
        public override IEnumerable<string> Words => [Label, Value];
    }

    [Authored] Label _label = null!;
    [Authored] Label _value = null!;

    protected override void Show(Parameters parameters)
    {
        (_label.Text, _value.Text) = (parameters.Label, parameters.Value);
        // One number gives a square picture: a Height of 40 makes it 40 by 40.
        ShowRow(parameters, new(parameters.Height), _label, _value);
    }

    /// <summary>After a fault it shows what was read until then.</summary>
    protected override Parameters Read(Dictionary<string, object?> json)
    {
        // Fields are read in a fixed order, and the first that fails ends the reading. Without
        // "value", the row keeps picture and label, but Height stays 0 and there is no link.
        if (!json.Expect<string>("image", "LabelledImageValueWidget must have Sprite.", out var image)) return new();
        var read = new Parameters(Sprite: JSONExtensions.LoadSprite(image));
        if (!json.Expect<string>("label", "LabelledImageValueWidget must have valid label.", out var term)) return read;
        read = read with { Label = Texts.Get(term) };
        if (!json.Expect<string>("value", "LabelledImageValueWidget must have valid value.", out var value)) return read;
        // The label is a term to look up, whereas the value is itself the text whose parameters
        // are filled in.
        read = read with { Value = Texts.Fill(value) };
        if (!json.Expect<long>("height", "LabelledImageValueWidget must have valid height.", out var height)) return read;
        return WithOptions(read with { Height = height }, json);
    }
}
