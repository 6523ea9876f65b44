namespace WrackleGame;

/// <summary>A buoy that sends drifters to fetch the debris round it. It lasts as long as its project.</summary>
public class Marker : SceneBehaviour, IPersistentReference
{
    [Authored] SceneObject? _rangeHighlight;

    public Community Community { get; private set; } = null!;
    public MarkerCursorProperties MarkerCursorProperties { get; private set; } = null!;
    public Project? Project { get; private set; }
    public int CurrentRadiusIntervalIndex { get; private set; }
    public int PersistentIndex { get; set; } = -1;

    protected override void OnDestroyed() => Community?.Markers.Remove(this);

    public void Initialize(int radiusIntervalIndex, MarkerCursorProperties properties)
    {
        (CurrentRadiusIntervalIndex, MarkerCursorProperties) = (radiusIntervalIndex, properties);
        Community = Community.PlayerCommunity!;
        Community.Markers.AddUnique(this);
    }

    public void LinkProject(Project project)
    {
        Project = project;
        project.FinishedEvent.Add(OnProjectFinished);
    }

    public void ShowMarkerHighlight(bool enabled, bool selected) => _rangeHighlight.OrNull()?.SetActive(enabled || selected);

    void OnProjectFinished(Project project, bool success)
    {
        Project = null;
        SceneObject.Destroy();
    }
}
