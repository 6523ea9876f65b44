/*
 * Holds the figures of a DailyReport in a form for saving. The field initialisers read the report
 * once, when the object is made, and the DailyReport constructor that takes this type reads them
 * back. Resource kinds are written as persistent indices; the two overloads of
 * ReturnResourceDictionary convert there and back.
 */
namespace WrackleGame;

[Serializable]
public sealed class DailyReportPersistentData(DailyReport report)
{
    /// <summary>
    /// The accounts are copied, so what happens after the save doesn't change it.
    /// </summary>
    public DailyReportTableData FoodData = new(report.FoodData), WaterData = new(report.WaterData);
    public DailyReportTableData EnergyData = new(report.EnergyData);
    public Dictionary<int, int>? GatheredResources = ReturnResourceDictionary(report.GatheredResources);
    public Dictionary<int, int>? CraftedResources = ReturnResourceDictionary(report.CraftedResources);
    public Dictionary<int, int>? GrownResources = ReturnResourceDictionary(report.FarmedResources);
    public CountedItemPersistentData[]? Consumed = CountedItemPersistentData.FromDictionary(report.Consumed);
    public CountedItemPersistentData[]? Processed = CountedItemPersistentData.FromDictionary(report.Processed);
    public float TravelledDistance = report.TravelledDistance;
    public float ExperienceGained = report.ExperienceGained;
    public int ResearchPointsGained = report.ResearchPointsGained;
    public int LandmarksSalvaged = report.LandmarksSalvaged;
    /// <summary>
    /// Empty for a day that is finished, since Finish clears the set.
    /// </summary>
    public SalvagePlace[]? EmptiedLandmarks = [.. report.EmptiedLandmarks];
    public ushort[]? ActorRescues = report.ActorRescues?.ToArray();
    public ushort[]? ActorDeaths = report.ActorDeaths?.ToArray();
    public int StartAgentCount = report.StartAgentCount;

    /// <summary>
    /// Each kind must have an index of its own: ToDictionary throws on a duplicate key.
    /// </summary>
    public static Dictionary<int, int> ReturnResourceDictionary(Dictionary<ItemProperties, int> counts) =>
        counts.ToDictionary(entry => entry.Key.GetPersistentIndex(), entry => entry.Value);

    /// <summary>Kinds that the game no longer has are dropped.</summary>
    public static Dictionary<ItemProperties, int> ReturnResourceDictionary(Dictionary<int, int>? saved)
    {
        var counts = new Dictionary<ItemProperties, int>();
        // A save without this dictionary gives an empty one, never null.
        foreach (var (index, count) in saved ?? [])
            if (PersistenceManager.TryReturnPropertiesReference(index, out ItemProperties? kind)) counts[kind] = count;
        return counts;
    }
}
