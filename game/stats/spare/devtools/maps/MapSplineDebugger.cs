/*
 * Tries out path finding around circular obstacles inside a viewport. OnCreated builds the path
 * object and connects the controls, and OnFrame then sends the pointer to adding, removing or
 * moving the destination, as the cursor mode says. Each obstacle exists twice, as a view and as
 * the data handed to the path, and the two lists must change together.
 */
namespace WrackleGame;

/// <summary>A bench for the chart's courses: right clicks add or remove obstacles, or the course follows the pointer.</summary>
public sealed class MapSplineDebugger : Component
{
    public enum CursorMode { Add = 1, Remove = 2, Move = 3 }

    public readonly record struct ModeToggle([field: Authored] CursorMode Mode, [field: Authored] Toggle Toggle);

    const float LineWidth = 4;

    [Authored] MapPathCalculator _calculator = null!;
    [Authored] RectTransform _pathFollower = null!, _viewport = null!, _mouseLine = null!;
    /// <summary>Where courses start, on the ground plane: its x and z are the viewport's x and y.</summary>
    [Authored] Transform _town = null!;
    [Authored] DebugSplineObstacle _obstaclePrefab = null!;
    [Authored] InputField _obstacleAmountField = null!, _fpsField = null!;
    [Authored] ModeToggle[] _modeToggles = [];
    [Authored] Slider _radiusSlider = null!, _opacitySlider = null!;
    [Authored] Button _resetButton = null!, _recenterButton = null!;

    readonly List<DebugSplineObstacle> _debugObstacles = [];
    readonly List<MapObstacle> _obstacles = [];
    CursorMode _cursorMode = CursorMode.Add;
    float _progress;

    public MapPath Path { get; private set; } = null!;

    protected override void OnCreated()
    {
        Path = new(_calculator, _obstacles, _town);
        // Switching modes may report one toggle going off and another going on. The one going off
        // keeps the current mode, so the order of the two reports does not matter.
        foreach (var (mode, toggle) in _modeToggles) toggle.ValueChanged.Add(isOn => _cursorMode = isOn ? mode : _cursorMode);
        _opacitySlider.ValueChanged.Add(SetObstacleOpacity);
        _resetButton.Clicked.Add(Reset);
        _recenterButton.Clicked.Add(() => _viewport.AnchoredPosition = Vector2.Zero);
    }

    protected override void OnFrame()
    {
        // A frame without elapsed time is skipped, as it would divide by zero. A delta of 0.02
        // shows 50.
        if (Clock.UnscaledDelta > 0) _fpsField.ShowNumber(MathF.Round(1 / Clock.UnscaledDelta));
        if (!_viewport.ScreenToLocal(Mouse.Position, out var pointer)) return;
        // This mode needs no click: the course is worked out anew in each frame that gives a local
        // pointer position.
        if (_cursorMode == CursorMode.Move) MoveDestination(pointer);
        else if (Mouse.WentDown(MouseButton.Right) && _cursorMode == CursorMode.Add) AddObstacle(pointer);
        else if (Mouse.WentDown(MouseButton.Right)) RemoveObstaclesNearPosition(pointer);
    }

    public void Reset() => RemoveObstacles(_ => true);

    public void SetObstacleOpacity(float opacity) =>
        _debugObstacles.ForEach(view => view.SetColor(DebugShapes.Red.WithAlpha(opacity)));

    public void AddObstacle(Vector2 position)
    {
        var view = _obstaclePrefab.Instantiate(_viewport);
        view.Initialize(new(position, _radiusSlider.Value));
        view.Transform.SetAsFirstSibling();
        _debugObstacles.Add(view);
        _obstacles.Add(view.Obstacle);
        // Applies the slider's present value to the new view too, which has not heard any earlier
        // change of the slider.
        SetObstacleOpacity(_opacitySlider.Value);
        _obstacleAmountField.ShowNumber(_obstacles.Count);
    }

    public void RemoveObstaclesNearPosition(Vector2 position) => RemoveObstacles(obstacle => obstacle.HasPointInRadius(position));

    void RemoveObstacles(Predicate<MapObstacle> match)
    {
        // FindAll returns a separate list, so views can be taken out of _debugObstacles while the
        // loop runs.
        foreach (var view in _debugObstacles.FindAll(view => match(view.Obstacle)))
        {
            _obstacles.Remove(view.Obstacle);
            _debugObstacles.Remove(view);
            view.SceneObject.Destroy();
        }
        _obstacleAmountField.ShowNumber(_obstacles.Count);
    }

    void MoveDestination(Vector2 pointer)
    {
        Path.CalculatePath(pointer.Vector3TopDown(0));
        // The lines of the last course must go before the new ones are drawn under the same
        // parent. The array keeps the loop independent of the children being destroyed.
        foreach (var piece in _mouseLine.Children.ToArray()) piece.SceneObject.Destroy();
        // Pairs each point with the next, so 4 points give 3 lines, and a single point gives none.
        foreach (var (from, to) in Path.Points.Zip(Path.Points.Skip(1)))
            LineImageDrawer.DrawLine(from.Position, to.Position, LineWidth, _mouseLine);
        _pathFollower.AnchoredPosition = Path.ReturnLerpedPosition(_progress);
        // The remainder wraps the progress back to the start, so a full course takes one second
        // whatever its length: 0.75 plus 0.5 becomes 0.25.
        _progress = (_progress + Clock.Delta) % 1;
    }
}

public sealed class DebugSplineObstacle : UiElement
{
    [Authored] Image _radiusImage = null!;

    public MapObstacle Obstacle { get; private set; } = null!;

    /// <summary>
    /// The size is the diameter: a radius of 15 gives a square of 30.
    /// </summary>
    public void Initialize(MapObstacle obstacle) =>
        (Obstacle, RectTransform.AnchoredPosition, RectTransform.Size) = (obstacle, obstacle.Position, new(2 * obstacle.Radius));

    public void SetColor(Color color) => _radiusImage.Color = color;
}
