namespace WrackleGame;

/// <summary>A part of a building's look that shows while one module is active.</summary>
public sealed class ModuleVisual : Component
{
    [Authored] ModuleProperties _properties = null!;

    public ModuleProperties Properties => _properties;

    public void Show(bool isShown) => SceneObject.SetActive(isShown);
}
