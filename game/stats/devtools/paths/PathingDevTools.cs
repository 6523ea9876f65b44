/*
 * Lets a developer pick a navigator and a target in the world, then start the walk or step through
 * the path search. OnFrame turns a button release over a hovered object into one of the two picks,
 * and the panel's buttons act on what is picked at that time. OnLateFrame hands the navigator's
 * path and the last picked obstacle to the display. Stepping goes through the debug pathfinder of
 * the shared Pathfinder instance.
 */
namespace WrackleGame;

/// <summary>
/// A right click picks who goes and where to; the panel sends him off, or steps through the search for his way.
/// </summary>
public sealed class PathingDevTools : Component
{
    [Authored] InputField _navigatorField = null!, _targetField = null!, _obstacleField = null!;
    [Authored] Toggle _drawLineOfSight = null!;
    [Authored] Button _startButton = null!, _stepButton = null!, _stopButton = null!;
    [Authored] PathDisplay _displayPrefab = null!;

    PathDisplay _display = null!;
    Navigator? _navigator;
    Target? _target;
    Obstacle? _obstacle;

    protected override void OnCreated()
    {
        _display = _displayPrefab.Instantiate();
        _startButton.Clicked.Add(StartNavigation);
        _stepButton.Clicked.Add(StepSearch);
        _stopButton.Clicked.Add(StopSearch);
    }

    protected override void OnFrame()
    {
        if (GameManager.CursorManager?.SelectionLink.OrNull() is not { } hovered) return;
        if (!WrackleInputManager.GetButtonUp(CtlmapConsts.Action.Cancel)) return;
        // The navigator goes first: an object with both a Navigator and a Target among its parents
        // is taken as the one who walks.
        if (hovered.GetInParents<Navigator>() is { } navigator) SetNavigator(navigator);
        else if (hovered.GetInParents<Target>() is { } target) SetTarget(target);
    }

    protected override void OnLateFrame()
    {
        var path = _navigator.OrNull()?.Path as PathfinderPath;
        // A path that isn't processed yet is passed as null, which leaves no markers; with the
        // toggle off no obstacle is outlined.
        _display.Show(path is { Processed: true } ? path : null, _drawLineOfSight.IsOn ? _obstacle : null);
        _stopButton.Interactable = Pathfinder.IsDebugging;
    }

    // A search that nobody can step on would hold back every drifter.
    protected override void OnDisabled()
    {
        // The display is an instance of its own and may be gone already. Nulls empty it, since
        // OnLateFrame no longer will.
        if (_display.Exists()) _display.Show(null, null);
        StopSearch();
    }

    public void SetNavigator(Navigator navigator) => (_navigator, _navigatorField.Text) = (navigator, navigator.Name);

    public void SetTarget(Target target)
    {
        (_target, _targetField.Text) = (target, target.Name);
        // The obstacle is kept apart, so it stays the one to draw when a later target is no
        // obstacle.
        if (target is Obstacle obstacle) (_obstacle, _obstacleField.Text) = (obstacle, obstacle.Name);
    }

    public void StartNavigation()
    {
        if (HasBothEnds()) _navigator!.StartNavigation(_target!);
    }

    /// <summary>The first call begins the search; each later one closes one more node.</summary>
    public void StepSearch()
    {
        var debugger = Pathfinder.Instance!.ReturnDebugPathfinder();
        // While a search runs the picks aren't looked at; a new pick counts only for the next
        // search.
        if (debugger.IsDebugging) debugger.MoveNextNode();
        else if (HasBothEnds()) debugger.DebugPath(_navigator!, _target!);
    }

    static void StopSearch()
    {
        if (Pathfinder.IsDebugging) Pathfinder.Instance!.ReturnDebugPathfinder().StopDebugRoutine();
    }

    bool HasBothEnds()
    {
        if (_navigator.Exists() && _target.Exists()) return true;
        Log.Error("Unable to start navigation!", this);
        return false;
    }
}
