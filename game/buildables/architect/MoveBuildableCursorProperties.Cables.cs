namespace WrackleGame;

// Lifting cuts cables, and putting down doesn't bring them back: the player is told before, after and when he applies the plan.
public sealed partial class MoveBuildableCursorProperties
{
    [Authored] TermRef _liftHint, _cuttingHint;

    /// <summary>What no cable joined to the heart when the architect came isn't missed by anybody.</summary>
    readonly HashSet<EnergyGridConnector> _cutOffBefore = [];

    /// <summary>What was joined to the heart and is no more, whether its own cables are cut or others on the way.</summary>
    public List<EnergyGridConnector> FindCutOff() =>
        [.. QuickConnecting.QuickConnectors.Select(spot => spot.Component).Where(IsCutOff)];

    static bool HasCables(Component lifted) =>
        lifted.GetAllInChildren<EnergyGridConnector>().Exists(connector => connector.HasConnections());

    // The heart works without, and so does a sky dome that is on.
    bool IsCutOff(EnergyGridConnector connector) =>
        connector is { IsActiveAndEnabled: true, IsFinished: true, IsTownheart: false, NeedsCable: true }
        && connector.EnergyGrid is not { IsTownheartGrid: true } && !_cutOffBefore.Contains(connector);

    void RememberCables()
    {
        _cutOffBefore.Clear();
        _cutOffBefore.UnionWith(FindCutOff());
    }

    void ForgetCables()
    {
        _cutOffBefore.Clear();
        QuickConnecting.HideParticles();
    }
}
