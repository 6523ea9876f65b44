namespace WrackleGame;

/// <summary>Shows one sign while something is open, with what belongs to it, and another while it is closed.</summary>
public sealed class OpenCloseButton : UiElement
{
    [Authored] SceneObject _openState = null!;
    [Authored] SceneObject _closedState = null!;
    [Authored] SceneObject? _filters;

    public void SetOpen(bool open)
    {
        _openState.SetActive(open);
        _closedState.SetActive(!open);
        if (_filters.Exists()) _filters.SetActive(open);
    }
}
