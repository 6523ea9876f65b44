/*
 * Records a buoy for a save and builds it anew on loading. Creating the record copies the buoy's
 * state, with its tool and item kinds stored as indices, and PopulateReferences adds the project's
 * index later. Loading takes two steps as well: Restore makes the buoy, and RestoreReferences then
 * joins it to its project, which must be available by then.
 */
namespace WrackleGame;

[Serializable]
public sealed class MarkerPersistentData(Marker marker) : PersistentReference<Marker>(marker)
{
    public int PropertiesIndex = marker.MarkerCursorProperties.GetIndex();
    public Vector3 Position = marker.Transform.Position;
    public int ProjectPersistentIndex = -1;
    public int CurrentRadiusIntervalIndex = marker.CurrentRadiusIntervalIndex;
    readonly Dictionary<int, bool>? _allowedItemPropertyIndices =
        marker.ItemFilter.ToDictionary(kind => kind.Key.GetPersistentIndex(), kind => kind.Value);

    /// <summary>After the projects' records were made.</summary>
    public void PopulateReferences() => ProjectPersistentIndex = Instance!.Project?.PersistentIndex ?? -1;

    public override void Restore()
    {
        // Without the tool there is no prefab, so no buoy is made here; RestoreReferences checks
        // for that.
        if (!PersistenceManager.TryReturnPropertiesReference<MarkerCursorProperties>(PropertiesIndex, out var properties)) return;
        Instance = properties.MarkerPrefab.Instantiate(Position, Quaternion.Identity);
        Instance.Initialize(CurrentRadiusIntervalIndex, properties);
        Instance.IsRestored = true;
        Instance.RestoreItemFilter(ReturnAllowedItemPropertyIndices());
        base.Restore();
    }

    public void RestoreReferences()
    {
        if (!Instance.Exists()) return;
        if (PersistentReference<Project>.TryReturnReference(ProjectPersistentIndex, out var project))
            Instance.LinkProject(project);
        else
        {
            Log.Warning("A marker was restored without its project and gets a new one.", Instance);
            Instance.MarkerCursorProperties.StartProject(Instance);
        }
    }

    IEnumerable<KeyValuePair<ItemProperties, bool>> ReturnAllowedItemPropertyIndices()
    {
        // Kinds whose index finds no properties are left out of the restored filter.
        foreach (var (index, isOn) in _allowedItemPropertyIndices ?? [])
            if (PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind))
                yield return new(kind, isOn);
    }
}
