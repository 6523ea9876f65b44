namespace WrackleGame;

/// <summary>Switches off the image of its object from the start: one that only stands in until the game has a picture.</summary>
public sealed class AutoHider : Component
{
    protected override void OnCreated()
    {
        if (SceneObject.TryGet<Image>(out var image)) image.Enabled = false;
    }
}
