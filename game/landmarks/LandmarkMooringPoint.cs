/*
 * Decides whether a boat can moor at a landmark. The base class must find the point available, and
 * the water surface graph must have a node at the mooring target that fits the boat's navigator;
 * without a node the answer is no.
 */
namespace WrackleGame;

/// <summary>Where boats land at a landmark: only those that the water there is wide enough for.</summary>
public sealed class LandmarkMooringPoint : MooringPointBase
{
    [Authored] Target _embarkTarget = null!;

    public override bool IsInTown => false;

    /// <summary>
    /// With no particular boat given, one finished boat of the town that fits is enough.
    /// </summary>
    public override bool IsAvailableForMooring =>
        Community.PlayerCommunity is { } town && ReturnIsAvailableForMooring(town.ReturnAllBoats(returnOnlyFinished: true));

    protected override void OnStarted()
    {
        EmbarkTarget = _embarkTarget;
        _embarkTarget.PrimaryMarker.OrNull()?.AddToConstructionGraph(logWarning: false);
    }

    public bool ReturnIsAvailableForMooring(Boat boat) =>
        base.IsAvailableForMooring
        && MooringTarget.ReturnNode(Graph.Type.WaterSurface) is { } berth
        && berth.CanFitNavigator(boat.Navigator);

    public bool ReturnIsAvailableForMooring(List<Boat> boats) => boats.Exists(ReturnIsAvailableForMooring);
}
