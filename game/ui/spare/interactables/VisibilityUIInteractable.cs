namespace WrackleGame;

/// <summary>Shows and hides something at each use.</summary>
public sealed class VisibilityUIInteractable : UIInteractable
{
    [Authored] SceneObject _displayObject = null!;

    public override void Interact()
    {
        base.Interact();
        _displayObject.SetActive(!_displayObject.ActiveSelf);
    }
}
