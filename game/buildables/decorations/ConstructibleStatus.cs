namespace WrackleGame;

/// <summary>What a decoration reports to the player. However much changes in a frame, listeners hear once, at its end.</summary>
public sealed class ConstructibleStatus
{
    readonly List<PlaceableAlertProperties> _malfunctions = [];
    WorldIconHandler? _worldIconHandler;

    public Signal OnMalfunctionsUpdated { get; } = new();
    public PlaceableAlertProperties? Status { get; private set; }

    public void Initialize(WorldIconHandler? worldIconHandler)
    {
        _worldIconHandler = worldIconHandler;
        UpdateWorldIcons();
    }

    public void SetStatus(PlaceableAlertProperties status)
    {
        if (Status == status) return;
        Status = status;
        UpdateWorldIcons();
        FlagMalfunctionsUpdated();
    }

    public void AddMalfunction(PlaceableAlertProperties properties)
    {
        if (_malfunctions.AddUnique(properties)) FlagMalfunctionsUpdated();
    }

    public void RemoveMalfunction(PlaceableAlertProperties properties)
    {
        if (_malfunctions.Remove(properties)) FlagMalfunctionsUpdated();
    }

    public void RemoveAllMalfunctions()
    {
        if (_malfunctions.Count > 0) FlagMalfunctionsUpdated();
        _malfunctions.Clear();
    }

    public void PopulateMalfunctions(List<PlaceableAlertProperties> malfunctions,
        PlaceableAlertProperties.AlertType minimumAlertType) =>
        malfunctions.AddRangeWhere(_malfunctions, alert => alert.Alert >= minimumAlertType);

    public void FlagMalfunctionsUpdated() => FinalUpdate.RegisterEndOfFrameOneShot(Report);

    void Report()
    {
        UpdateWorldIcons();
        OnMalfunctionsUpdated.Raise();
    }

    void UpdateWorldIcons()
    {
        using var major = ListPool<PlaceableAlertProperties>.Get();
        PopulateMalfunctions(major, PlaceableAlertProperties.AlertType.Major);
        PlaceableAlertProperties.AddStatus(major, Status);
        PlaceableAlertProperties.Show(_worldIconHandler, major);
    }
}
