namespace WrackleGame;

/// <summary>
/// What speaks against the place that the player points at with what he holds. Each has a text, "Placing_" and its name.
/// </summary>
public enum PlacementFault
{
    None, TooFar, NotDocked, Obstructed, NoWayOn, TooShort, LacksGoods, TooHeavy, NoBerth, BoatIsOut, NoPlot, NoBed, NoPontoon,
    BedTaken, NoPlots, NoRoom, NoStart, NothingInReach, OutOfReach, NoPlug, NoFreePlug, NotFinished, AlreadyJoined, BeyondCables,
    LastEdge, ClosesBerth, ClosedInBerth, NoSafeRoom, NothingToRemove, BeingRemoved, CalledOffInPanel, RemovedOnceSown,
    RoomBeyondCables,
}
