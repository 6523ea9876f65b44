using static WrackleGame.PlaceableAlertProperties;

namespace WrackleGame;

/// <summary>
/// What a building or decoration reports to the player: the troubles of its own, of its extensions and of the work that waits
/// there, or else what it is doing. However much changes in a frame, listeners hear once, at its end.
/// </summary>
public sealed class ConstructibleStatus
{
    readonly MalfunctionList _malfunctions = new();
    IConstructible _owner = null!;
    WorldIconHandler? _worldIconHandler;
    IconProperties? _sign;

    public Signal OnMalfunctionsUpdated { get; } = new();
    public PlaceableAlertProperties? Status { get; private set; }

    public void Initialize(IConstructible owner, WorldIconHandler? worldIconHandler)
    {
        (_owner, _worldIconHandler) = (owner, worldIconHandler);
        FlagMalfunctionsUpdated();
    }

    public void SetStatus(PlaceableAlertProperties status)
    {
        if (Status == status) return;
        Status = status;
        FlagMalfunctionsUpdated();
    }

    public void SetMalfunction(PlaceableAlertProperties alert, bool holds, Asset? subject = null)
    {
        if (_malfunctions.Set(alert, holds, subject)) FlagMalfunctionsUpdated();
    }

    public void RemoveAllMalfunctions()
    {
        _malfunctions.Clear();
        FlagMalfunctionsUpdated();
    }

    /// <summary>Adds the troubles of the thing, its extensions and its work, the worst first.</summary>
    public void PopulateMalfunctions(List<Malfunction> malfunctions, AlertType minimumAlertType)
    {
        _malfunctions.Populate(malfunctions, minimumAlertType);
        foreach (var extension in _owner.Reporters) extension.PopulateMalfunctions(malfunctions, minimumAlertType);
        foreach (var work in _owner.Community?.Projects ?? [])
            if (work is { IsNobodysDuty: true, Malfunction: { } trouble } && work.Target == _owner.SceneObject)
                malfunctions.AddUnique(trouble);
        Sorting.SlowSort(malfunctions);
    }

    /// <summary>Adds all that the thing's panel tells; the first line is also its tooltip's.</summary>
    public void PopulateReport(List<Malfunction> report)
    {
        PopulateMalfunctions(report, AlertType.Minor);
        if (report.Count == 0 && Status is { } status) report.Add(new(status));
    }

    /// <summary>The thing's tooltip: what it is, and what its panel would say first, unless all is as usual.</summary>
    public string Describe(string name, string role = "")
    {
        using var report = ListPool<Malfunction>.Get();
        PopulateReport(report);
        var shared = BuildableSettings.Current;
        var isAsUsual = Status == shared.StatusWorkingProperties || Status == shared.StatusIdleProperties;
        var news = report is [var first, ..] && !(isAsUsual && first.Alert == Status) ? first.Summary : "";
        return string.Join('\n', ((string[])[name, role, news]).Where(line => line != ""));
    }

    public void FlagMalfunctionsUpdated() => FinalUpdate.RegisterEndOfFrameOneShot(Report);

    void Report()
    {
        if (!_owner.Exists()) return;
        UpdateWorldIcon();
        OnMalfunctionsUpdated.Raise();
    }

    /// <summary>Shows a sign for the worst trouble alone, or else for a status that the player should see.</summary>
    void UpdateWorldIcon()
    {
        if (!_worldIconHandler.Exists()) return;
        using var signs = ListPool<Malfunction>.Get();
        PopulateMalfunctions(signs, AlertType.Major);
        if (Status is { Alert: AlertType.Major } status) signs.Add(new(status));
        var sign = signs is [var worst, ..] ? worst.Alert.WorldIconProperties : null;
        if (sign == _sign) return;
        if (_sign is not null) _worldIconHandler.RemoveIcon(_sign);
        if (sign is not null) _worldIconHandler.AddIcon(sign);
        _sign = sign;
    }
}
