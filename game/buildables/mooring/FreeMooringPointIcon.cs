namespace WrackleGame;

/// <summary>The sign over a berth that could take the boat in the player's hand.</summary>
public sealed class FreeMooringPointIcon : WorldInteractable
{
    protected override void OnLateFrame()
    {
        ScaleToCamera();
        FaceCamera();
    }
}
