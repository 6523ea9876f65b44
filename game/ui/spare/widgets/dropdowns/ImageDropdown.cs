/*
 * Keeps a list of options made from a prefab, and a face that shows the chosen one. A click on the
 * face opens the list; a click on an option runs SelectOption, which copies it to the face, raises
 * the event and closes the list. Cancel and a later release of the left button close it too.
 */
namespace WrackleGame;

/// <summary>A choice among pictures, each with a ground, a short text and a tooltip. Any click closes the opened list.</summary>
public sealed class ImageDropdown : UiElement, ICancelHandler
{
    [Authored] ImageDropdownOption _face = null!;
    [Authored] SceneObject _optionsParent = null!;
    [Authored] ImageDropdownOption _optionPrefab = null!;

    readonly List<ImageDropdownOption> _options = [];
    int _selected, _openedIn = -1;

    public Signal<int> OnOptionSelectEvent { get; } = new();

    public void AddOption(Sprite? sprite, Color background, string? text, TermRef tooltip)
    {
        var option = _optionPrefab.Instantiate(_optionsParent.Transform);
        option.Initialize(sprite, background, text, tooltip);
        // The index is looked up at the click, in the list as it is then.
        option.Clicked.Add(() => SelectOption(_options.IndexOf(option)));
        _options.Add(option);
    }

    public void SelectOption(int optionIndex)
    {
        _selected = optionIndex;
        _face.Show(_options[optionIndex]);
        // Listeners run while the list is still open.
        OnOptionSelectEvent.Raise(optionIndex);
        CloseOptions();
    }

    public void ClearOptions()
    {
        foreach (var option in _options) option.SceneObject.Destroy();
        _options.Clear();
        _selected = 0;
        CloseOptions();
    }

    public void OpenOptions()
    {
        // An empty list stays closed, as there would be no option to select below.
        if (_optionsParent.ActiveSelf || _options.Count == 0) return;
        _optionsParent.SetActive(true);
        _openedIn = Frame.Number;
        _options[_selected].Select();
    }

    public void CloseOptions()
    {
        if (!_optionsParent.ActiveSelf) return;
        // Asked before the list is hidden, as hiding may take the selection away. The face gets it
        // back only if an option had it, so closing doesn't pull it from another control.
        var hadSelection = _options.Exists(option => option.IsSelected);
        _optionsParent.SetActive(false);
        if (hadSelection) _face.Select();
    }

    public void OnCancel(UiEvent e)
    {
        // Cancel is marked as used only if there is a list to close.
        e.IsUsed |= _optionsParent.ActiveSelf;
        CloseOptions();
    }

    protected override void OnCreated()
    {
        _optionsParent.SetActive(false);
        _face.Clicked.Add(OpenOptions);
    }

    // An option's own click came first.
    protected override void OnFrame()
    {
        // The release that opened the list can fall in this same frame and would close it at once.
        if (_openedIn != Frame.Number && Mouse.WentUp(MouseButton.Left)) CloseOptions();
    }
}

/// <summary>One of the pictures, or the face that shows the chosen one.</summary>
public sealed class ImageDropdownOption : Button
{
    [Authored] Image _image = null!;
    [Authored] Image? _background;
    [Authored] Label? _text;

    public void Initialize(Sprite? sprite, Color background, string? text, TermRef tooltip)
    {
        _image.Sprite = sprite;
        if (_background.Exists()) _background.Color = background;
        if (_text.Exists())
        {
            _text.Text = text ?? "";
            // Null hides the label, while an empty string leaves it active.
            _text.SceneObject.SetActive(text is not null);
        }
        this.GetOrAddComponent<Tooltip>().LocalizedText = tooltip;
    }

    /// <summary>
    /// Reads back what the option shows: without a ground it gives white, without a label null,
    /// which hides the face's text.
    /// </summary>
    internal void Show(ImageDropdownOption chosen) => Initialize(
        chosen._image.Sprite, chosen._background.OrNull()?.Color ?? Color.White, chosen._text.OrNull()?.Text,
        chosen.Get<Tooltip>()?.LocalizedText ?? default);
}
