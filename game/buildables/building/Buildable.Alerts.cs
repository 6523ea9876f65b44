namespace WrackleGame;

/// <summary>What the building reports: one status, and any number of malfunctions of its own and of its extensions.</summary>
public sealed partial class Buildable
{
    readonly List<PlaceableAlertProperties> _malfunctions = [];
    bool _malfunctionsUpdated;

    public PlaceableAlertProperties? Status { get; private set; }
    public WorldIconHandler? WorldIconHandler { get; private set; }

    /// <summary>It reports goods for which the stores have had no room for long.</summary>
    public bool HasStuckGoods { get; set; }

    /// <summary>Raised once after a frame in which the status or the malfunctions changed.</summary>
    public Signal MalfunctionUpdatedEvent { get; } = new();

    protected override void OnLateFrame()
    {
        if (!_malfunctionsUpdated) return;
        _malfunctionsUpdated = false;
        UpdateWorldIcons();
        MalfunctionUpdatedEvent.Raise();
    }

    public void UpdateBuildPhaseStatus()
    {
        SetStatus(Shared.ReturnStatus(BuildPhase, AssignedProject is { Assignments.Count: > 0 }, CancelConstructionAfterHaul));
        BuildableEvent.Dispatch(GameEventType.BuildPhaseUpdated, this);
    }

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
        // A minor cause, too, makes its major consequence no news.
        foreach (var cause in _malfunctions)
            if (cause.Consequence is { } consequence) alerts.Remove(consequence);
    }

    /// <summary>What its signs stand for: all that is wrong, or else a status that the player should see.</summary>
    public void PopulateSigns(List<PlaceableAlertProperties> alerts, PlaceableAlertProperties.AlertType minimumAlertType)
    {
        PopulateMalfunctions(alerts, minimumAlertType);
        PlaceableAlertProperties.AddStatus(alerts, Status);
    }

    public void UpdateWorldIcons()
    {
        using var signs = ListPool<PlaceableAlertProperties>.Get();
        PopulateSigns(signs, PlaceableAlertProperties.AlertType.Major);
        Community.SharedAlerts.Update(this, signs);
        signs.RemoveAll(Community.SharedAlerts.IsGathered);
        PlaceableAlertProperties.Show(WorldIconHandler, signs);
    }

    void FlagMalfunctionsUpdated() => _malfunctionsUpdated = true;
}
