namespace WrackleGame;

/// <summary>Lists what keeps a thing from working, or else says what it is doing.</summary>
public abstract class AlertPanel : UiElement
{
    [Authored] PlaceableAlertIcon _statusIcon = null!;
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionIconCache = new();

    readonly List<PlaceableAlertProperties> _malfunctions = [];
    Signal? _changed;
    AssignmentSetting? _missedDuty;
    bool _isStale;

    protected abstract (string Name, PlaceableAlertProperties? Status) Subject { get; }

    protected abstract SceneObject Workplace { get; }

    // Duties are given and taken away without the thing hearing of it. One line more or less moves the page below: the "+" of a
    // workshop stays where it is while somebody presses it.
    protected override void OnLateFrame()
    {
        if (_changed is null || !Workplace.Exists()) return;
        if (_isStale || FindMissedDuty() != _missedDuty) UpdatePanel();
    }

    public void Deactivate()
    {
        _changed?.Remove(MarkStale);
        SceneObject.SetActive(false);
    }

    protected abstract void PopulateMalfunctions(List<PlaceableAlertProperties> alerts);

    protected virtual string? ReturnTopic(PlaceableAlertProperties alert) => null;

    /// <summary>Its work goes on in spite of small troubles.</summary>
    protected virtual bool GoesOn(PlaceableAlertProperties status) => status == BuildableSettings.Current.StatusWorkingProperties;

    protected void Follow(Signal changed)
    {
        _changed?.Remove(MarkStale);
        (_changed = changed).Add(MarkStale);
        SceneObject.SetActive(true);
        UpdatePanel();
    }

    void MarkStale() => _isStale = true;

    void UpdatePanel()
    {
        _isStale = false;
        _malfunctions.Clear();
        PopulateMalfunctions(_malfunctions);
        var (name, status) = Subject;
        _malfunctionIconCache.Reset();
        foreach (var alert in _malfunctions)
            _malfunctionIconCache.Get(active: true).Initialize(alert, name, ReturnTopic(alert));
        _missedDuty = FindMissedDuty();
        if (_missedDuty is not null)
        {
            var alert = ProjectSettings.Instance.NobodysDutyAlert;
            _malfunctions.Add(alert);
            _malfunctionIconCache.Get(active: true).Initialize(alert, name, _missedDuty.Name.Text, _missedDuty);
        }
        _malfunctionIconCache.Trim();
        if (status is null || !StandsBesideMalfunctions(status)) _statusIcon.SceneObject.SetActive(false);
        else
        {
            var duty = AwaitsDrifter(status)
                ? FindDuty(static work => work.Properties != ProjectSettings.Instance.ImportProperties)
                : null;
            _statusIcon.Initialize(status, name, ReturnTopic(status), duty);
        }
    }

    /// <summary>Work waits here that nobody takes.</summary>
    AssignmentSetting? FindMissedDuty() => FindDuty(static work => work.IsNobodysDuty);

    AssignmentSetting? FindDuty(Predicate<Project> isMeant) => Project.FindAt(Workplace, isMeant)?.Duty;

    static bool AwaitsDrifter(PlaceableAlertProperties status)
    {
        var shared = BuildableSettings.Current;
        return status == shared.StatusWaitingForProducerProperties || status == shared.StatusWaitingForConstructorProperties
            || status == shared.StatusWaitingForResourcesProperties;
    }

    /// <summary>What the player has ordered always does, and work if only small troubles stand beside it.</summary>
    bool StandsBesideMalfunctions(PlaceableAlertProperties status)
    {
        var shared = BuildableSettings.Current;
        if (_malfunctions.Count == 0) return true;
        if (status == shared.StatusStoppingConstructionProperties || status == shared.StatusInactiveProperties) return true;
        return GoesOn(status) && _malfunctions.TrueForAll(trouble => trouble.Alert == PlaceableAlertProperties.AlertType.Minor);
    }
}

public sealed class BuildableAlertPanel : AlertPanel, IBuildablePanelElement
{
    [Authored] LayoutElement _room = null!;
    [Authored] float _heightOfTwoLines;

    Buildable _buildable = null!;

    public BuildablePanelElementId Id => BuildablePanelElementId.Malfunction;

    protected override (string, PlaceableAlertProperties?) Subject => (_buildable.Name, _buildable.Status);

    protected override SceneObject Workplace => _buildable.SceneObject;

    public bool Activate(Buildable buildable, bool finished)
    {
        if (!buildable.Properties.ReturnShowElement(this, finished)) return false;
        _buildable = buildable;
        // A workshop's troubles come and go with its goods and recipes, and its buttons stand below them.
        _room.MinHeight = buildable.TryReturnBuildableExtendable<IItemProducer>(out _) ? _heightOfTwoLines : -1;
        Follow(buildable.MalfunctionUpdatedEvent);
        return true;
    }

    protected override void PopulateMalfunctions(List<PlaceableAlertProperties> alerts)
    {
        // A building site isn't blamed for the small faults of the building that it will be. While it winds down, they tell what
        // it waits for.
        var isSite = _buildable.IsInConstruction() && !_buildable.BuildPhase.IsWindingDown();
        _buildable.PopulateMalfunctions(
            alerts, isSite ? PlaceableAlertProperties.AlertType.Major : PlaceableAlertProperties.AlertType.Minor);
    }

    /// <summary>Also if it merely waits for somebody to begin: full tanks don't keep a boiler from its salt.</summary>
    protected override bool GoesOn(PlaceableAlertProperties status) =>
        base.GoesOn(status)
        || status == BuildableSettings.Current.StatusWaitingForProducerProperties
        && _buildable.ReturnExtendable<Producer>() is { IsAtStandstill: false };

    protected override string? ReturnTopic(PlaceableAlertProperties alert) =>
        _buildable.ReturnExtendable<Producer>()?.ReturnTopic(alert);
}

public sealed class DecorationAlertPanel : AlertPanel, IDecorationPanelElement
{
    Decoration _decoration = null!;

    public DecorationPanelElementId Id => DecorationPanelElementId.Malfunction;

    protected override (string, PlaceableAlertProperties?) Subject => (_decoration.Name, _decoration.StatusHolder.Status);

    protected override SceneObject Workplace => _decoration.SceneObject;

    public void Activate(Decoration decoration)
    {
        _decoration = decoration;
        Follow(decoration.StatusHolder.OnMalfunctionsUpdated);
    }

    protected override void PopulateMalfunctions(List<PlaceableAlertProperties> alerts) =>
        _decoration.StatusHolder.PopulateMalfunctions(alerts, PlaceableAlertProperties.AlertType.Minor);
}
