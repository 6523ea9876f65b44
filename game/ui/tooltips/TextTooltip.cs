namespace WrackleGame;

/// <summary>A tooltip whose text the code puts together.</summary>
public sealed class TextTooltip : Tooltip
{
    public string Text { get; set; } = "";

    protected override string ParsedText() => Text;
}
