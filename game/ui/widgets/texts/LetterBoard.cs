namespace WrackleGame;

/// <summary>
/// Letters below a text field, for whoever has no keys to write with. Every word begins with a capital, as names do.
/// </summary>
public sealed class LetterBoard : UiElement
{
    const string Letters = "1234567890qwertyuiopasdfghjkl'zxcvbnm-";

    [Authored] InputField _field = null!;
    [Authored] Button _key = null!;
    /// <summary>They come after the letters.</summary>
    [Authored] Button _space = null!, _delete = null!;

    Button[] _keys = [];

    protected override void OnCreated()
    {
        _keys = [.. Letters.Select(AddKey)];
        _space.Clicked.Add(() => Write(' '));
        _delete.Clicked.Add(() => _field.Text = _field.Text.Length > 0 ? _field.Text[..^1] : "");
        _space.Transform.SetAsLastSibling();
        _delete.Transform.SetAsLastSibling();
        _field.Submitted.Add(_ =>
        {
            if (WrackleInputManager.WritesByPad) _keys[0].Select();
        });
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, ShowIfNeeded);
    }

    protected override void OnEnabled()
    {
        ShowIfNeeded(null);
        if (GetInParents<InputPanel>() is not { Properties: var question }) return;
        foreach (var (key, letter) in _keys.Append(_space).Zip($"{Letters} "))
            key.SceneObject.SetActive(question.DropUnusable($"{letter}") != "");
    }

    void ShowIfNeeded(GameEvent? gameEvent)
    {
        // These letters go on from the end: no text may look as if they replaced it.
        _field.SelectsAllAtFirst = !WrackleInputManager.NeedsLetters;
        SceneObject.SetActive(WrackleInputManager.NeedsLetters);
    }

    Button AddKey(char letter)
    {
        var key = _key.Instantiate(Transform);
        key.GetInChildren<Label>()!.Text = char.ToUpperInvariant(letter).ToString();
        key.Clicked.Add(() => Write(letter));
        return key;
    }

    void Write(char letter) =>
        _field.Text += _field.Text is [] or [.., ' ' or '-'] ? char.ToUpperInvariant(letter) : letter;
}
