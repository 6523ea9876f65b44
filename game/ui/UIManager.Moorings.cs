namespace WrackleGame;

public sealed partial class UIManager
{
    /// <summary>While the player chooses a berth for a boat.</summary>
    public bool DisplayFreeMooringPointIcons { get; private set; }

    public void ShowFreeMooringPointIcon(bool show)
    {
        DisplayFreeMooringPointIcons = show;
        foreach (var point in Community.PlayerCommunity?.ReturnAllMooringPoints(onlyAvailable: false) ?? [])
            point.MooringPointUpdated.Raise();
    }
}
