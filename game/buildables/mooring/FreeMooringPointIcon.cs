namespace WrackleGame;

/// <summary>The sign over a berth that could take the boat in the player's hand.</summary>
public sealed class FreeMooringPointIcon : WorldInteractable
{
    [Authored] Sprite _sprite = null!;
    [Authored] SpriteRenderer _sign = null!;

    protected override void OnLateFrame()
    {
        _sign.Sprite = _sprite;
        ScaleToCamera();
        FaceCamera();
    }
}
