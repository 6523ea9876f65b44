namespace WrackleGame;

/// <summary>One hint: the button's picture or the key's name, and what it does.</summary>
public sealed class CtlmapActionInfoBarAction : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] SceneObject _key = null!;
    [Authored] Label _iconText = null!;
    [Authored] Label _prefixLocalize = null!;
    [Authored] Label _localize = null!;

    public void Initialize(Sprite sprite, TermRef main, TermRef prefix)
    {
        _icon.Sprite = sprite;
        Show(hasPicture: true, main, prefix);
    }

    public void Initialize(Key key, TermRef main, TermRef prefix)
    {
        _iconText.Text = LinguoLanguageData.GetKeyName(key);
        Show(hasPicture: false, main, prefix);
    }

    void Show(bool hasPicture, TermRef main, TermRef prefix)
    {
        _icon.SceneObject.SetActive(hasPicture);
        _key.SetActive(!hasPicture);
        _prefixLocalize.SceneObject.SetActive(!prefix.IsEmpty);
        _prefixLocalize.Term = prefix;
        _localize.Term = main;
        // The next of a pair of buttons says it for both.
        if (main.IsEmpty) _localize.Text = "";
        SceneObject.SetActive(true);
    }
}
