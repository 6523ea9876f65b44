using System.Text;

namespace WrackleGame;

public sealed class TooltipBuilderProperties : Asset
{
    [Authored] int _defaultCapacity = 256;
    [Authored] TermRef _effectHeader;

    public int DefaultCapacity => _defaultCapacity;

    /// <summary>Stands above the effects of a meal, a disease and so on.</summary>
    public TermRef EffectHeader => _effectHeader;
}

/// <summary>Puts a tooltip together out of paragraphs, headings and bullets. One is used for all tooltips.</summary>
public sealed class TooltipBuilder(TooltipBuilderProperties properties)
{
    const string Paragraph = "\r\n\r\n";

    readonly StringBuilder _text = new(properties.DefaultCapacity);
    int _effectCount;

    public void Clear()
    {
        _text.Clear();
        _effectCount = 0;
    }

    public void Append(string value) => _text.Append(value);

    public void AppendParagraph(string value) => _text.Append(Paragraph).Append(value);

    public void AppendHeader(string header) => _text.Append(Paragraph).Append("<b>").Append(header).Append("</b>");

    public void AppendBullet(string bullet) =>
        _text.Append("\r\n<indent=1em>•</indent><indent=2em>").Append(bullet).Append("</indent>");

    /// <summary>The first one brings the heading with it.</summary>
    public void AppendEffect(string effect)
    {
        if (_effectCount++ == 0) AppendHeader(properties.EffectHeader.Text);
        AppendBullet(effect);
    }

    public override string ToString() => _text.ToString();
}
