namespace WrackleGame;

/// <summary>A list of sections that open and close below their headings; the gamepad leads through those that are open.</summary>
public sealed class Accordion : UiElement
{
    public enum Transition { Instant, Tween }

    [Authored("transition")] Transition _transition;
    [Authored] float _transitionDuration = 0.3f;
    [Authored] SelectableGroup? _selectableGroup;
    /// <summary>Closes all sections.</summary>
    [Authored] CtlmapAction _closeAction = new();

    readonly List<AccordionElement> _elements = [];

    public Transition Mode { get => _transition; set => _transition = value; }

    /// <summary>How long a section takes to open or close.</summary>
    public float TransitionDuration => _transition == Transition.Tween ? _transitionDuration : 0;

    [OnlyAlive] public SelectableGroup? SelectableGroup => _selectableGroup.OrNull();

    /// <summary>Finds the sections anew.</summary>
    public void Initialize()
    {
        _elements.Clear();
        _elements.AddRange(GetAllInChildren<AccordionElement>());
    }

    /// <summary>Opens the section that holds it.</summary>
    public void ToggleParent(Transform child, bool instantTransition)
    {
        foreach (var element in _elements)
            if (element.Exists() && child.IsChildOf(element.Transform)) element.ToggleOn(instantTransition);
    }

    protected override void OnEnabled() => Initialize();

    protected override void OnLateFrame()
    {
        if (!_closeAction.GetButtonDown()) return;
        foreach (var element in _elements)
            if (element.Exists()) element.IsOn = false;
    }
}
