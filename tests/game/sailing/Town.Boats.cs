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

    /// <summary>Crates round the water east of the heart.</summary>
    public void CloseOffEast(bool leavesGap = false)
    {
        foreach (var z in new[] { -6, 6 })
            foreach (var x in new[] { 7, 11, 15, 19 }) Place("crate_stack", at: (x, z), finished: true);
        if (leavesGap) return;
        foreach (var z in new[] { -2, 2 }) Place("crate_stack", at: (19, z), finished: true);
    }
}
