using WrackleGame;

namespace Wrackle.Tests;

public sealed partial class Town
{
    /// <summary>
    /// Orders a boat, such as "SalvagingBoat", at a free jetty; without one it makes a jetty north of the heart.
    /// </summary>
    public Boat Boat(string kind = "SalvagingBoat", bool finished = true)
    {
        var berth = Community.ReturnAllMooringPoints(onlyAvailable: true).FirstOrDefault().OrNull()
            ?? Place("mooring_point", at: (0, 7), finished: true).Get<MooringPoint>()!;
        return berth.PlaceBoat(Definition(kind).Prefab, instantPlacement: finished);
    }
}
