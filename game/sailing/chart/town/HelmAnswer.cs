namespace WrackleGame;

/// <summary>
/// Says beside the town's piece why it doesn't do what the player steers, and which work it leaves behind when it does.
/// </summary>
public sealed class HelmAnswer : Component
{
    /// <summary>Seconds that a town may take to get going, and a player to press the second of two keys.</summary>
    const float Patience = 0.3f;

    [Authored] WorldMapTownheartPhycis2D _town = null!;
    [Authored] TermRef _noEnergy, _noWay, _onlyTurns, _heldUp;

    float _heldFor;
    bool _isSaid;
    string _workLeft = "";

    protected override void OnFrame()
    {
        AnswerRefusal();
        TellOfWorkLeft();
    }

    protected override void OnDisabled()
    {
        TooltipPanel.CloseErrorTooltip(this);
        _workLeft = "";
    }

    void AnswerRefusal()
    {
        var (turn, way) = _town.Helm;
        var isRefused = (turn || way) && !_town.IsCoasting;
        _heldFor = isRefused ? _heldFor + Clock.UnscaledDelta : 0;
        _isSaid &= turn || way;
        if (_heldFor < Patience || _isSaid) return;
        _isSaid = true;
        var isHeldUp = WorldMapManager.WorldMap!.IsTownMovementBlocked;
        Say((isHeldUp ? _heldUp : Engine.IsCoolingDown ? _noEnergy : way ? _noWay : _onlyTurns).Text);
    }

    void TellOfWorkLeft()
    {
        var map = WorldMapManager.WorldMap!;
        var left = GameManager.UIManager!.WorldMapCanvas!.DescribeWorkLeftBehind(
            GameManager.WorldManager!.World!.TownheartWorldPosition, map.Townheart.Position);
        if (left == _workLeft) return;
        _workLeft = left;
        // A course has said so before it was sailed.
        if (map.BoundFor is not null) return;
        if (left == "") TooltipPanel.CloseErrorTooltip(this);
        else Say(left);
    }

    void Say(string answer)
    {
        var place = WorldMapManager.WorldMap!.WorldCameraController.Camera.WorldToScreen(_town.Position).AsVector2();
        TooltipPanel.DisplayErrorTooltip(this, place, answer, isPointedAt: false);
    }
}
