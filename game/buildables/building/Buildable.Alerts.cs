namespace WrackleGame;

/// <summary>What the building reports: one status, and any number of malfunctions of its own and of its extensions.</summary>
public sealed partial class Buildable
{
    readonly List<PlaceableAlertProperties> _malfunctions = [];
    bool _malfunctionsUpdated;

    public PlaceableAlertProperties? Status { get; private set; }
    public WorldIconHandler? WorldIconHandler { get; private set; }

    /// <summary>Raised once after a frame in which the status or the malfunctions changed.</summary>
    public Signal MalfunctionUpdatedEvent { get; } = new();

    protected override void OnLateFrame()
    {
        if (!_malfunctionsUpdated) return;
        _malfunctionsUpdated = false;
        UpdateWorldIcons();
        MalfunctionUpdatedEvent.Raise();
    }

    public void UpdateBuildPhaseStatus() =>
        SetStatus(Shared.ReturnStatus(BuildPhase, AssignedProject is { Assignments.Count: > 0 }, CancelConstructionAfterHaul));

    public void SetStatus(PlaceableAlertProperties status)
    {
        _malfunctionsUpdated |= Status != status;
        Status = status;
    }

    public void AddMalfunction(PlaceableAlertProperties alert) => _malfunctionsUpdated |= _malfunctions.AddUnique(alert);

    public void RemoveMalfunction(PlaceableAlertProperties alert) => _malfunctionsUpdated |= _malfunctions.Remove(alert);

    public void RemoveAllMalfunctions()
    {
        _malfunctionsUpdated |= _malfunctions.Count > 0;
        _malfunctions.Clear();
    }

    public void PopulateMalfunctions(List<PlaceableAlertProperties> alerts, PlaceableAlertProperties.AlertType minimumAlertType)
    {
        alerts.AddRangeWhere(_malfunctions, alert => alert.Alert >= minimumAlertType);
        foreach (var extension in _buildableExtendables)
            if (extension is BuildableExtendableBase reporter) reporter.PopulateMalfunctions(alerts, minimumAlertType);
    }

    public void UpdateWorldIcons()
    {
        using var major = ListPool<PlaceableAlertProperties>.Get();
        PopulateMalfunctions(major, PlaceableAlertProperties.AlertType.Major);
        PlaceableAlertProperties.Show(WorldIconHandler, major, Status);
    }

    void FlagMalfunctionsUpdated() => _malfunctionsUpdated = true;
}
