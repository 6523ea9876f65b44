namespace WrackleGame;

/// <summary>The cable tool inside the architect's: he drives it, and goes on when it ends.</summary>
public sealed class MoveBuildableEnergyConnectionCursorProperties : EnergyGridConnectCursorProperties
{
    MoveBuildableCursorProperties _moveBuildableCursorProperties = null!;

    public void Activate(MoveBuildableCursorProperties moveBuildableCursorProperties)
    {
        _moveBuildableCursorProperties = moveBuildableCursorProperties;
        Activate();
    }

    protected override void End(CursorManager cursor) => _moveBuildableCursorProperties.DeactivateEnergyConnection();
}
