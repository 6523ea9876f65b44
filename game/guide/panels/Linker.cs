namespace WrackleGame;

/// <summary>
/// On a text: its links dim under the pointer, and a click on one opens that page of the guide. For a gamepad a button lies
/// over each.
/// </summary>
public sealed class Linker : UiElement, IPointerEnterHandler, IPointerExitHandler
{
    [Authored(Default = "guide_link_button")] Button _buttonPrefab = null!;

    readonly Dictionary<string, Button> _buttons = [];
    Label _text = null!;
    bool _isHoveringObject;

    protected override void OnCreated()
    {
        _text = Get<Label>()!;
        _text.LinkClicked.Add(SurvivalGuideGUIHelper.OpenSurvivalGuidePage);
    }

    // Every frame, since the page can scroll under a pointer that rests, and the lines can break anew.
    protected override void OnLateFrame()
    {
        if (WrackleInputManager.IsJoystick || _buttons.Count > 0) PlaceButtons();
        if (!_isHoveringObject) return;
        _text.DimmedLink = RectTransform.ScreenToLocal(WrackleInputManager.UIPosition, out var local)
            ? _text.LinkAt(local)
            : null;
    }

    protected override void OnDisabled() => Leave();

    public void OnPointerEnter(PointerEvent e) => _isHoveringObject = true;

    public void OnPointerExit(PointerEvent e) => Leave();

    void Leave() => (_isHoveringObject, _text.DimmedLink) = (false, null);

    void PlaceButtons()
    {
        var links = WrackleInputManager.IsJoystick ? _text.LinkAreas().DistinctBy(part => part.Link).ToDictionary() : [];
        foreach (var gone in _buttons.Keys.Except(links.Keys).ToList())
            if (_buttons.Remove(gone, out var button)) button.SceneObject.Destroy();
        foreach (var (link, area) in links)
        {
            if (!_buttons.TryGetValue(link, out var button)) _buttons[link] = button = AddButton(link);
            var (rect, place, size) = (button.RectTransform, area.Min - RectTransform.Rect.Min, area.Size);
            if (!rect.AnchoredPosition.Near(place) || !rect.Size.Near(size)) rect.Pin(Vector2.Zero, place, size);
        }
    }

    Button AddButton(string link)
    {
        var button = _buttonPrefab.Instantiate(Transform);
        button.SceneObject.Name = link;
        button.Clicked.Add(() => SurvivalGuideGUIHelper.OpenSurvivalGuidePage(link));
        return button;
    }
}
