namespace WrackleGame;

/// <summary>Holds a creature's name tag above it, facing the camera and equally large from near and far.</summary>
public sealed class AgentCanvas : Component
{
    [Authored] WorldInteractable _canvas = null!;
    [Authored] AgentNameTag _nameTag = null!;

    // After the drifter and the camera have moved, or the tag would tremble.
    protected override void OnLateFrame()
    {
        if (!_nameTag.IsActive()) return;
        _canvas.FaceCamera();
        _canvas.ScaleToCamera();
    }
}
