namespace WrackleGame;

/// <summary>Shows or hides its object at the push of a button.</summary>
public sealed class SceneObjectToggler : Component
{
    public void Toggle() => SceneObject.SetActive(!SceneObject.ActiveSelf);
}
