namespace WrackleGame;

/// <summary>A building in the overview, with the signs of its alerts.</summary>
public sealed class BuildableOverviewListItem : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _label = null!;
    [Authored] SceneObject _currentMark = null!;
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionsIconCache = new();

    Action? _select;

    public bool IsCurrent => _currentMark.ActiveSelf;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(() => _select?.Invoke());

    public void Initialize(Buildable buildable, bool current, Action<Buildable> callback)
    {
        (_icon.Sprite, _label.Text, _select) = (buildable.Properties.Icon, buildable.Name, () => callback(buildable));
        _currentMark.SetActive(current);
        using var alerts = ListPool<PlaceableAlertProperties>.Get();
        buildable.PopulateMalfunctions(alerts, PlaceableAlertProperties.AlertType.Minor);
        _malfunctionsIconCache.Reset();
        foreach (var alert in alerts) _malfunctionsIconCache.Get(active: true).Initialize(alert, buildable.Name);
        _malfunctionsIconCache.Trim();
    }
}
