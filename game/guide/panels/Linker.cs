namespace WrackleGame;

/// <summary>On a text: its links dim under the pointer, and a click on one opens that page of the guide.</summary>
public sealed class Linker : UiElement, IPointerEnterHandler, IPointerExitHandler
{
    Label _text = null!;
    bool _isHoveringObject;

    protected override void OnCreated()
    {
        _text = Get<Label>()!;
        _text.LinkClicked.Add(SurvivalGuideGUIHelper.OpenSurvivalGuidePage);
    }

    // Every frame, since the page can scroll under a pointer that rests.
    protected override void OnLateFrame()
    {
        if (!_isHoveringObject) return;
        _text.DimmedLink = RectTransform.ScreenToLocal(WrackleInputManager.MousePosition, out var local)
            ? _text.LinkAt(local)
            : null;
    }

    protected override void OnDisabled() => Leave();

    public void OnPointerEnter(PointerEvent e) => _isHoveringObject = true;

    public void OnPointerExit(PointerEvent e) => Leave();

    void Leave() => (_isHoveringObject, _text.DimmedLink) = (false, null);
}
