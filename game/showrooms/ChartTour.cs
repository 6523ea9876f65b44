/*
 * Starts a debug run and steers it to an open chart with a cleared area around the townheart.
 * Everything happens in the Tour routine, which waits in turn for the session, the naming panel
 * and the map, and then destroys its own object.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Starts a game that is never saved, and opens its chart.</summary>
public sealed class ChartTour : Component
{
    [Authored] TileProperties _world = null!;
    /// <summary>None keeps the chart's own.</summary>
    [Authored] MouseMovementCursorProperties? _helm;
    [Authored] float _clearedRadius;

    protected override void OnStarted()
    {
        // Loading the game scene would otherwise take this object away, and the routine with it.
        SceneObject.KeepAcrossScenes();
        StartRoutine(Tour());
    }

    IEnumerator Tour()
    {
        while (!Session.IsReady) yield return null;
        // Has to come before the run starts, so that the run finds this world.
        WorldManager.SetTileProperties(_world);
        Session.Profile!.StartDebugRun(loadGameScene: true);
        while (GameManager.UIManager?.IsPanelOpen(PanelID.TownNamingPanel) != true) yield return null;
        GameManager.UIManager.ClosePanel(PanelID.TownNamingPanel);
        var map = WorldMapManager.WorldMap!;
        if (_helm is not null)
        {
            map.MovementCursorProperties = _helm;
            map.Townheart.Get<WorldMapTownheartPhycis2D>()!.FollowsStick = true;
        }
        // Asks again each frame until the map really is open.
        for (; !map.IsOpen; map.Open()) yield return null;
        WorldMapFogOfWar.ScoutArea(map.Townheart.Position, _clearedRadius);
        foreach (var tile in map.Tiles) tile.UpdateScouting(map.Townheart.Position, _clearedRadius, _clearedRadius);
        SceneObject.Destroy();
    }
}
