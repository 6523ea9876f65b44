namespace WrackleGame;

/// <summary>Everybody suffers from those who have an <see cref="AcidGass"/> and aren't in a sickbed.</summary>
public sealed class AcidGassMoraleEfect : MoraleEffect
{
    /// <summary>From so many sick on, so many points less.</summary>
    public readonly record struct ModifierDrifterCount([field: Authored] int DrifterCount, [field: Authored] int Modifier);

    /// <summary>Ascending.</summary>
    [Authored] ModifierDrifterCount[] _modifierDrifterCounts = [];

    int _penalty;
    bool _isActive;

    public override bool IsActive() => _isActive;

    public override int ReturnModifier() => -_penalty;

    // Loading registers the sick again, and that is news too.
    protected override void Subscribe()
    {
        Listen(GameEventType.DiseasesUpdated, _ => Evaluate());
        ListenToDrifter(GameEventType.AgentAddedToPlayerCommunity, _ => Evaluate());
    }

    void Evaluate()
    {
        var count = _agent.Community?.Agents.Count(Reeks) ?? 0;
        _penalty = _modifierDrifterCounts.TakeWhile(row => row.DrifterCount <= count).LastOrDefault().Modifier;
        Switch(ref _isActive, _penalty > 0);
    }

    static bool Reeks(Agent drifter) => drifter.Vitals.Pollution is { CurrentDisease: AcidGass } pollution
        && pollution.CurrentDiseaseMedPod.OrNull()?.OccupyingPatient != drifter;
}
