/*
 * Two morale effects tied to the drifter's reserved house, both worked out again on each
 * AgentHouseUpdated for that drifter. One looks the kind of house up in an authored table and
 * takes its number and text from the row; the other is on while no house is reserved. Each passes
 * its flag by reference to Switch along with the new state.
 */
namespace WrackleGame;

/// <summary>By the kind of house that the drifter lives in.</summary>
public sealed class HasHouseMoraleEffect : MoraleEffect, ICrossChecked
{
    public sealed record HouseModifier
    {
        [Authored] public BuildableProperties HouseProperties = null!;
        [Authored] public int Modifier;
        [Authored] public TermRef Description;
    }

    [Authored] HouseModifier[] _modifiers = [];

    HouseModifier? _houseModifier;
    bool _active;

    public override bool IsActive() => _active;

    public override int ReturnModifier() => _houseModifier?.Modifier ?? 0;

    public override string ReturnDescription() => _houseModifier?.Description.Text ?? "";

    /// <summary>
    /// A kind whose prefab holds a House but has no row would leave its residents without this
    /// effect, so each one is reported.
    /// </summary>
    public IEnumerable<string> FindFaults(IReadOnlyList<Asset> assets) =>
        from kind in assets.OfType<BuildableProperties>()
        where kind.Prefab.OrNull()?.Get<House>().Exists() == true && RowOf(kind) is null
        select $"living in a '{kind}' needs a row";

    protected override void Subscribe() => ListenToDrifter(GameEventType.AgentHouseUpdated, _ =>
    {
        // Without a house the kind is null, which matches no row that has a kind set, so the
        // effect goes off.
        _houseModifier = RowOf(_agent.ReservedHouse.OrNull()?.Buildable.Properties);
        Switch(ref _active, _houseModifier is not null);
    });

    HouseModifier? RowOf(BuildableProperties? kind) => Array.Find(_modifiers, row => row.HouseProperties == kind);
}

public sealed class HasNoHouseMoraleEffect : MoraleEffect
{
    /// <summary>
    /// Starts true so that a drifter who never gets a house event still counts as homeless.
    /// </summary>
    bool _hasNoHouse = true;

    public override bool IsActive() => _hasNoHouse;

    protected override void Subscribe() =>
        ListenToDrifter(GameEventType.AgentHouseUpdated, _ => Switch(ref _hasNoHouse, !_agent.ReservedHouse.Exists()));
}
