namespace WrackleGame;

/// <summary>What all landmarks share.</summary>
public sealed class LandmarkSettings : Asset
{
    [Authored] Sprite? _distressSignalBearingIcon;

    /// <summary>On the compass, for somebody who has a quest to give.</summary>
    public Sprite? DistressSignalBearingIcon => _distressSignalBearingIcon;
}
