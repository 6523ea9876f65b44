namespace WrackleGame;

/// <summary>A place that the chart's compass can point to.</summary>
public interface IWorldMapCompassBearingTarget
{
    Vector3 WorldPosition { get; }
    Sprite? BearingIcon { get; }
    BearingFeatures BearingFeatures { get; }

    bool IsBearingActive();
    bool IsBearingTo(ISpawner spawner);
    bool IsBearingTo(WorldMapScoutingId scoutingId);
}
