namespace WrackleGame;

/// <summary>Shows a label's text letter by letter, in real time, and draws breath where a reader would.</summary>
public sealed class Typewriter : UiElement, ITypewriter
{
    [Authored] Label _label = null!;
    [Authored] float _lettersPerSecond = 55;

    /// <summary>Seconds after a comma, and after the end of a sentence.</summary>
    [Authored] float _shortRest = 0.12f, _longRest = 0.3f;

    string _letters = "";
    int _shown;
    float _untilNext;

    public Signal<char> CharacterShown { get; } = new();
    public Signal TextShown { get; } = new();

    public string Text => _label.Text;
    public bool IsShowingText { get; private set; }

    protected override void OnFrame()
    {
        if (!IsShowingText) return;
        for (_untilNext -= Clock.UnscaledDelta; _untilNext <= 0 && _shown < _letters.Length; _shown++)
            _untilNext += 1 / _lettersPerSecond + RestAfter(_shown);
        if (_shown >= _letters.Length) Skip();
        else if (_label.VisibleLetters != _shown)
        {
            _label.VisibleLetters = _shown;
            CharacterShown.Raise(_letters[_shown - 1]);
        }
    }

    public void Show(string text)
    {
        Replace(text);
        (_shown, _untilNext, _label.VisibleLetters, IsShowingText) = (0, 0, 0, true);
    }

    /// <summary>Other words for what is shown; typing doesn't begin again.</summary>
    public void Replace(string text)
    {
        _label.Text = text;
        _letters = _label.PlainText;
    }

    public void Skip()
    {
        if (!IsShowingText) return;
        (_label.VisibleLetters, IsShowingText) = (int.MaxValue, false);
        TextShown.Raise();
    }

    public void Clear() => (_label.Text, IsShowingText) = ("", false);

    float RestAfter(int index)
    {
        if (index + 1 >= _letters.Length || _letters[index + 1] != ' ') return 0;
        return _letters[index] switch { '.' or '?' or '!' => _longRest, ',' or ':' or ';' => _shortRest, _ => 0 };
    }
}
