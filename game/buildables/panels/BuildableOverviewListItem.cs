/*
 * Shows one building as a row that can be clicked and keeps its alert icons up to date through the
 * building's MalfunctionUpdatedEvent. Initialize may be called again to give the row another
 * building.
 */
namespace WrackleGame;

/// <summary>A building in the overview, with the signs of its alerts.</summary>
public sealed class BuildableOverviewListItem : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _label = null!;
    [Authored] SceneObject _currentMark = null!;
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionsIconCache = new();

    Buildable? _buildable;
    Action? _select;

    /// <summary>
    /// Read from the mark itself, so it holds what the last Initialize was told.
    /// </summary>
    public bool IsCurrent => _currentMark.ActiveSelf;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(() => _select?.Invoke());

    public void Initialize(Buildable buildable, bool current, Action<Buildable> callback)
    {
        (_icon.Sprite, _label.Text, _select) = (buildable.Properties.Icon, buildable.Name, () => callback(buildable));
        _currentMark.SetActive(current);
        // Without this a reused row would still redraw for its former building, and twice for an
        // unchanged one.
        _buildable.OrNull()?.MalfunctionUpdatedEvent.Remove(ShowSigns);
        (_buildable = buildable).MalfunctionUpdatedEvent.Add(ShowSigns);
        ShowSigns();
    }

    void ShowSigns()
    {
        using var report = ListPool<Malfunction>.Get();
        _buildable!.PopulateMalfunctions(report, PlaceableAlertProperties.AlertType.Minor);
        PlaceableAlertIcon.Fill(_malfunctionsIconCache, report);
    }
}
