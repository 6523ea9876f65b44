namespace WrackleGame;

/// <summary>
/// Puts a default text such as "Nobody" in front of a dropdown's options,
/// and lets a derived class dress each entry as the list opens.
/// Indices count the real options: the default text is -1.
/// </summary>
public abstract class Txt_DropdownItemFormatter : UiElement
{
    [Authored] Dropdown _dropdown = null!;
    [Authored] TermRef _defaultLabel;
    [Authored] bool _hideDefaultLabel = true;

    public int SelectedIndex => _dropdown.Value - 1;

    public void Initialize(IEnumerable<string> options)
    {
        _dropdown.ClearOptions();
        _dropdown.AddOptions([new DropdownOption(_defaultLabel), .. options.Select(option => new DropdownOption(option))]);
    }

    public void ClearSelectedIndex() => _dropdown.Value = 0;

    public void SetSelectedIndexWithoutNotify(int index)
    {
        if (index >= -1 && index + 1 < _dropdown.Options.Count) _dropdown.SetValueWithoutNotify(index + 1);
    }

    /// <summary>Greys out what can't be chosen, adds pictures and so on.</summary>
    protected abstract void AddItem(DropdownItem item, int index);

    protected virtual void OnSelectedIndexChanged(int selectedIndex) { }

    protected override void OnCreated()
    {
        _dropdown.ValueChanged.Add(index => OnSelectedIndexChanged(index - 1));
        _dropdown.ItemMade.Add(item =>
        {
            if (item.Index > 0) AddItem(item, item.Index - 1);
            else if (_hideDefaultLabel) item.SceneObject.SetActive(false);
        });
    }
}
