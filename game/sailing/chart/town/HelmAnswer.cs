namespace WrackleGame;

/// <summary>Says beside the town's piece why it doesn't do what the player steers.</summary>
public sealed class HelmAnswer : Component
{
    /// <summary>Seconds that a town may take to get going, and a player to press the second of two keys.</summary>
    const float Patience = 0.3f;

    [Authored] WorldMapTownheartPhycis2D _town = null!;
    [Authored] TermRef _noEnergy, _noWay, _onlyTurns;

    float _heldFor;
    bool _isSaid;

    protected override void OnFrame()
    {
        var (turn, way) = _town.Helm;
        var isRefused = (turn || way) && !_town.IsCoasting;
        _heldFor = isRefused ? _heldFor + Clock.UnscaledDelta : 0;
        _isSaid &= turn || way;
        if (_heldFor < Patience || _isSaid) return;
        _isSaid = true;
        var map = WorldMapManager.WorldMap!;
        var reason = map.IsTownMovementBlocked ? map.HoldReason : Engine.IsCoolingDown ? _noEnergy : way ? _noWay : _onlyTurns;
        var place = map.WorldCameraController.Camera.WorldToScreen(_town.Position).AsVector2();
        TooltipPanel.DisplayErrorTooltip(this, place, reason.Text, isPointedAt: false);
    }

    protected override void OnDisabled() => TooltipPanel.CloseErrorTooltip(this);
}
