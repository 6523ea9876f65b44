namespace WrackleGame;

// Lifting cuts cables, and putting down doesn't bring them back: the player is told before, after and when he applies the plan.
public sealed partial class MoveBuildableCursorProperties
{
    [Authored] TermRef _liftHint, _cuttingHint;

    /// <summary>What had no cable when the architect came isn't missed by anybody.</summary>
    readonly HashSet<EnergyGridConnector> _uncabledBefore = [];

    /// <summary>What stands in the town without the cables that it had.</summary>
    public List<EnergyGridConnector> FindCutOff() =>
        [.. QuickConnecting.QuickConnectors.Select(spot => spot.Component).Where(IsCutOff)];

    static bool HasCables(Component lifted) =>
        lifted.GetAllInChildren<EnergyGridConnector>().Exists(connector => connector.HasConnections());

    // The heart works without.
    bool IsCutOff(EnergyGridConnector connector) =>
        connector is { IsActiveAndEnabled: true, IsFinished: true, IsTownheart: false }
        && !connector.HasConnections() && !_uncabledBefore.Contains(connector);

    void RememberCables()
    {
        _uncabledBefore.Clear();
        _uncabledBefore.UnionWith(FindCutOff());
    }

    void ForgetCables()
    {
        _uncabledBefore.Clear();
        QuickConnecting.HideParticles();
    }
}
