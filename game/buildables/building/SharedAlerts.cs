namespace WrackleGame;

/// <summary>
/// Alerts whose cause lies in the town, such as fuel that ran out. When several buildings report one, a single warning stands for
/// the signs above their roofs, until the last of them works again.
/// </summary>
public sealed class SharedAlerts
{
    const int Several = 4;

    readonly Dictionary<PlaceableAlertProperties, List<Buildable>> _reporters = [];
    readonly HashSet<PlaceableAlertProperties> _gathered = [];

    /// <summary>Their names, for a save.</summary>
    public IEnumerable<string> Gathered => _gathered.Select(alert => alert.Name);

    public bool IsGathered(PlaceableAlertProperties alert) => _gathered.Contains(alert);

    /// <summary>Before the buildings of a save report anything.</summary>
    public void Restore(IReadOnlyCollection<string> gathered) =>
        _gathered.UnionWith(BuildableSettings.Current.SharedAlerts.Where(alert => gathered.Contains(alert.Name)));

    /// <summary>Whether the alert shows above their roofs or not.</summary>
    public IReadOnlyList<Buildable> ReturnReporters(PlaceableAlertProperties alert) => _reporters.GetOrCreate(alert);

    /// <summary>Nobody, as long as the alert shows above the roofs.</summary>
    public IReadOnlyList<Buildable> ReturnGathered(PlaceableAlertProperties alert) =>
        IsGathered(alert) ? ReturnReporters(alert) : [];

    /// <param name="building">One of the town, or one that is leaving it.</param>
    /// <param name="alerts">All that it reports now.</param>
    public void Update(Buildable building, IReadOnlyList<PlaceableAlertProperties> alerts)
    {
        foreach (var alert in BuildableSettings.Current.SharedAlerts)
        {
            var reporters = _reporters.GetOrCreate(alert);
            if (!(alerts.Contains(alert) ? reporters.AddUnique(building) : reporters.Remove(building))) continue;
            if (reporters.Count == 0) _gathered.Remove(alert);
            if (reporters.Count >= Several && _gathered.Add(alert))
                foreach (var reporter in reporters.ToArray()) reporter.UpdateWorldIcons();
            GameEventDispatcher.Dispatch(GameEventType.SharedAlertsUpdated);
        }
    }
}
