namespace WrackleGame;

/// <summary>A place that the chart's compass can point to.</summary>
public interface IWorldMapCompassBearingTarget
{
    Vector3 WorldPosition { get; }
    Sprite? BearingIcon { get; }
    BearingFeatures BearingFeatures { get; }

    /// <summary>What its needle says under the pointer.</summary>
    string BearingName { get; }

    /// <summary>Its piece bears its sign too.</summary>
    bool IsMarkedOnChart => true;

    /// <summary>The quest that sends the town there.</summary>
    Quest? Quest => null;

    bool IsBearingActive();
    bool IsBearingTo(ISpawner spawner);
    bool IsBearingTo(WorldMapScoutingId scoutingId);
}
