namespace WrackleGame;

/// <summary>Names a marker in a save by its construction and its place among that one's markers.</summary>
[Serializable]
public sealed class HierarchicalNodeMarkerPersitentData
{
    public PersistentReference<Construction>.Reference? Construction;
    public int MarkerIndex;

    public HierarchicalNodeMarkerPersitentData(HierarchicalNodeMarker marker)
    {
        Construction = marker.Construction;
        if (marker.Construction.Exists())
            MarkerIndex = Math.Max(marker.Construction.GetAllInChildren<HierarchicalNodeMarker>().IndexOf(marker), 0);
    }

    [field: NonSerialized]
    public HierarchicalNodeMarker? Instance { get; private set; }

    public void Restore()
    {
        if (!Construction.TryReturn(out var construction))
        {
            Log.Warning($"[Persistence]: Construction with index {Construction?.PersistentIndex ?? -1} not found! "
                + "Could it be that it is not yet restored?");
            return;
        }
        if (construction.GetAllInChildren<HierarchicalNodeMarker>().TryGetValueAtIndex(MarkerIndex, out var marker))
        {
            Instance = marker;
            return;
        }
        Log.Warning("[Persistence]: Construction marker index out of bounds, defaulting to primary marker.");
        Instance = construction.Target.PrimaryMarker;
    }
}
