namespace WrackleGame;

// Its sign on the chart's compass, which leads the player there until the landmark is first selected.
public sealed partial class LandmarkSpawner : IWorldMapCompassBearingTarget
{
    Sprite? _bearingIconOverride;

    public BearingFeatures BearingFeatures { get; private set; }

    public BearingIconType BearingIconOverride { get; private set; }

    public Sprite? BearingIcon => _bearingIconOverride ?? LandmarkBehaviour?.ReturnBearingIcon();

    /// <summary>One raft is like another, so it is called after whoever is known to wait there.</summary>
    public string BearingName => LandmarkBehaviour is ActionsBehaviour behaviour
        && behaviour.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: false)
        && rescue.KnownCastaway is { } castaway
            ? $"{behaviour.Name}: {castaway.Name}"
            : LandmarkBehaviour?.Name ?? "";

    /// <summary>One that is switched off for good counts too.</summary>
    public bool IsBearingActive() => BearingFeatures != BearingFeatures.None;

    public bool IsBearingTo(WorldMapScoutingId scoutingId) => IsBearingActive() && (scoutingId & ScoutingId) != 0;

    public bool IsBearingTo(ISpawner spawner) => spawner == this;

    /// <summary>Only people and gulls who still wait, and stores that nobody has emptied, get one.</summary>
    public void SetBearingActive(bool active)
    {
        if (!active) SetBearingFeatures(BearingFeatures.None);
        else if (IsWorthABearing()) SetBearingFeatures(BearingFeatures.Compass | BearingFeatures.Marker);
    }

    public void SetBearingFeatures(BearingFeatures features, BearingIconType iconType = BearingIconType.None)
    {
        if (BearingFeatures == BearingFeatures.Disabled)
        {
            if (features != BearingFeatures.Disabled)
                Log.Info($"Trying to set BearingFeatures '{features}' on landmark '{LandmarkBehaviour}' for which bearings are "
                    + "Disabled.");
            return;
        }
        (BearingFeatures, BearingIconOverride) = (features, iconType);
        _bearingIconOverride = LandmarkSettings.Instance.ReturnBearingIcon(iconType);
        MapEvent.DispatchCompassBearingTargetUpdate(this);
    }

    bool IsWorthABearing()
    {
        if (LandmarkBehaviour is not ActionsBehaviour behaviour) return false;
        if ((ScoutingId & (WorldMapScoutingId.Drifter | WorldMapScoutingId.Seagull)) != 0)
            return behaviour.ReturnHasAction<LandmarkActionRescue>();
        return ScoutingId.HasFlag(WorldMapScoutingId.Cache)
            && behaviour.TryReturnAction<LandmarkActionSalvage>(out var salvage, includeCompleted: false)
            && !salvage.ReturnHasCompletedCategory();
    }

    void OnLandmarkSelected(GameEvent? gameEvent)
    {
        if (gameEvent is not LandmarkNotificationEvent selected || selected.LandmarkBehaviour != LandmarkBehaviour) return;
        LandmarkBehaviour?.WasSelected = true;
        SetBearingFeatures(BearingFeatures.Disabled);
    }
}
