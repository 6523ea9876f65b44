/*
 * Saves which boat lies at a berth and which one is linked to it, and puts both back on loading.
 * RestoreMooredBoats has to run before LinkUnlinkedBoats, which only serves boats still without a
 * town berth.
 */
namespace WrackleGame;

[Serializable]
public sealed class MooringPointPersistentData(MooringPoint point) : BuildableExtendablePersistentData<MooringPoint>(point)
{
    public PersistentReference<Boat>.Reference? MooredBoat, LinkedBoat;

    static IEnumerable<MooringPointPersistentData> Restored =>
        Records.OfType<MooringPointPersistentData>().Where(record => record.Instance.Exists());

    /// <summary>Before the other references: drifters and projects expect the boats in their places.</summary>
    public static void RestoreMooredBoats()
    {
        // All saved links come first, in a pass of their own, so that the fallback link below is
        // given only to a boat that no record claims.
        foreach (var record in Restored) record.RestoreReferences();
        foreach (var record in Restored)
        {
            if (!record.Instance!.IsEmpty || !record.MooredBoat.TryReturn(out var boat)) continue;
            if (boat.CurrentMooringPoint.Exists()) continue;
            if (!boat.TownMooringPoint.Exists()) record.Instance.LinkBoat(boat);
            record.Instance.MoorBoat(boat, restore: true);
        }
    }

    /// <summary>After the buildings' references: a boat that has no berth gets the first free one.</summary>
    public static void LinkUnlinkedBoats()
    {
        foreach (var boat in Community.PlayerCommunity?.ReturnAllBoats(returnOnlyFinished: true).ToArray() ?? [])
        {
            if (boat.TownMooringPoint.Exists()) continue;
            // Restored is evaluated anew for each boat, so a berth linked a moment ago is no
            // longer found free. With no free berth left the boat stays unlinked.
            Restored.FirstOrDefault(record => !record.Instance!.LinkedBoat.Exists())?.Instance!.LinkBoat(boat);
        }
    }

    public override void PopulateReferences() => (MooredBoat, LinkedBoat) = (Instance!.MooredBoat, Instance.LinkedBoat);

    public override void RestoreReferences()
    {
        if (Instance.Exists() && !Instance.LinkedBoat.Exists() && LinkedBoat.TryReturn(out var boat)) Instance.LinkBoat(boat);
    }
}
