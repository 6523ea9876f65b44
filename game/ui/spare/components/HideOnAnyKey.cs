namespace WrackleGame;

/// <summary>Goes away at the first key or button.</summary>
public sealed class HideOnAnyKey : Component
{
    protected override void OnFrame()
    {
        if (WrackleInputManager.GetAnyButtonDown()) SceneObject.SetActive(false);
    }
}
