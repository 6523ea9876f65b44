namespace WrackleGame;

/// <summary>
/// Why what the player holds can't go where he points. Each has a text, "Placing_" and its name.
/// </summary>
public enum PlacementFault
{
    None, TooFar, NotDocked, Obstructed, NoWayOn, TooShort, LacksGoods, TooHeavy, NoBerth, BoatIsOut, NoPlot, NoBed, NoPontoon,
    NoPlots, NoRoom, NoStart, NothingInReach, OutOfReach, NoPlug, NoFreePlug, NotFinished, AlreadyJoined, ClosedInBerth,
    NothingToRemove,
}
