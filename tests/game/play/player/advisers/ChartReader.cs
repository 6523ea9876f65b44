using WrackleGame;

namespace Wrackle.Tests;

/// <summary>An adviser who works on the open chart, and knows no more of the sea than that shows.</summary>
abstract class ChartReader : Adviser
{
    /// <summary>So far around the town the chart shows the debris.</summary>
    protected const float Sight = 330;

    protected static WorldMap Chart => WorldMapManager.WorldMap!;

    protected static Vector2 Position => World.ShownTownheartPosition.Vector2TopDown();

    /// <summary>Less a few metres, since a click isn't exact.</summary>
    protected static float Range => Engine.ReturnRange() - 5;

    protected static bool IsKnown(LandmarkSpawner place) => place.Enabled
        && (place.ScoutingState >= ScoutingState.Rumored || place.BearingFeatures.HasFlag(BearingFeatures.Compass));
}
