/*
 * Tints its graphic by the look of a Selectable among its parents. OnLateFrame compares that look
 * with the last one shown, so a fade starts only when it changes.
 */
namespace WrackleGame;

/// <summary>Colours a picture or a text with the control that it is part of.</summary>
public sealed class SelectionStates : UiElement
{
    [Authored] ColorBlock _colorBlock = new();

    Graphic _target = null!;
    Selectable? _selectable;
    Look _selectionState;

    protected override void OnCreated()
    {
        _target = Get<Graphic>()!;
        _selectable = GetInParents<Selectable>();
        // The first tint takes zero seconds, so nothing fades in at creation.
        if (_selectable.Exists()) Show(instantly: true);
        else Log.Warning("SelectionStates component is not nested under a SelectionStateManager!", this);
    }

    protected override void OnLateFrame()
    {
        if (_selectable.Exists() && _selectable.Look != _selectionState) Show(instantly: false);
    }

    void Show(bool instantly)
    {
        _selectionState = _selectable!.Look;
        _target.FadeTint(_colorBlock.For(_selectionState), instantly ? 0 : _colorBlock.FadeSeconds);
    }
}
