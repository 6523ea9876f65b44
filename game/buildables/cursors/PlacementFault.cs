namespace WrackleGame;

/// <summary>Why a preview is red. Each has a text, "Placing_" and its name.</summary>
public enum PlacementFault
{
    None, TooFar, NotDocked, Obstructed, NoWayOn, TooShort, LacksGoods, TooHeavy, NoBerth, BoatIsOut, NoPlot, NoBed, NoPontoon,
}
