namespace WrackleGame;

/// <summary>
/// The cells on the water in front of the edge that a preview is hooked to; those that a building takes are red.
/// </summary>
public sealed class BuildingGrid : Component
{
    /// <summary>The share of a cell that is left open on each side, so that the gaps draw the lines.</summary>
    const float Gap = 0.05f;

    static readonly PerScene<BuildingGrid?> Current = new(() => null);

    [Authored] public float HeightOffset = 0.25f;
    [Authored] MeshRenderer _meshRenderer = null!;
    /// <summary>The free cells alternate like a chessboard.</summary>
    [Authored] Color _evenColor = Color.White, _oddColor = Color.White, _blockedColor = Color.White;

    readonly Mesh _mesh = new([], []);
    readonly Polygon _cell = new();
    readonly List<Polygon> _candidates = [];
    bool[] _blocked = [];
    int _currentWidth, _currentHeight, _gridIndex;
    bool _isOutdated;

    [OnlyAlive] public static BuildingGrid? Instance => Current.Value.OrNull();

    /// <summary>A tool wants it; whether it shows is the player's choice.</summary>
    public bool IsOn { get; private set; }

    public int BlockedCellCount => _blocked.Count(isBlocked => isBlocked);

    static int CellSize => BuildableSettings.Current.GridSize;

    protected override void OnCreated()
    {
        if (Instance.Exists())
        {
            SceneObject.Destroy();
            return;
        }
        Current.Value = this;
        _meshRenderer.Mesh = _mesh;
        _meshRenderer.Material = Material.Plain;
        GameEventDispatcher.AddListener(GameEventType.ShowBuildGridSettingUpdated, OnSettingChanged);
        SceneObject.SetActive(false);
    }

    protected override void OnLateFrame()
    {
        if (_isOutdated) UpdateCellColors();
    }

    public static void Enable(BuildableProperties buildingProperties) =>
        Enable(buildingProperties.Width, buildingProperties.Depth);

    /// <summary>For a footprint of that half width and half depth, with some cells around it.</summary>
    public static void Enable(int gridWidth, int gridHeight)
    {
        if (Instance is not { } grid) return;
        var settings = BuildableSettings.Current;
        grid.Generate((gridWidth + settings.GridWidthDisplayPadding) * 2, settings.GridHeightDisplayPadding + gridHeight * 2);
        grid.Show(true);
    }

    public static void Disable() => Instance?.Show(false);

    /// <summary>On the edge's grid point nearest to the position.</summary>
    public static void SetPlacement(Vector3 position, Hookable.Hook hook) => SetPlacement(
        hook.ReturnClosestGridPosition(position.Leveled(), out var gridIndex), Angles.LookRotation(hook.Forward), gridIndex);

    /// <param name="gridIndex">Keeps the chessboard in its place on the water while the grid slides along an edge.</param>
    public static void SetPlacement(Vector3 position, Quaternion rotation, int gridIndex)
    {
        if (Instance is not { } grid) return;
        grid.Transform.SetLocalPose(position.SetY(grid.HeightOffset), rotation);
        grid._gridIndex = gridIndex;
        grid.UpdateCellColors();
    }

    void Show(bool isOn)
    {
        IsOn = isOn;
        SceneObject.SetActive(isOn && Settings.Instance!.GameplayPlayerData.ShowBuildingGrid);
        // The first end of a line keeps the grid in its place, while the town goes on building and taking down.
        if (isOn) Community.PlayerCommunity?.BuildablesUpdatedEvent.AddOnce(OnBuildablesUpdated);
    }

    /// <summary>A new building has no outline yet.</summary>
    void OnBuildablesUpdated() => _isOutdated = true;

    void OnSettingChanged(GameEvent? gameEvent)
    {
        Show(IsOn);
        UpdateCellColors();
    }

    void Generate(int width, int height)
    {
        if ((width, height) == (_currentWidth, _currentHeight)) return;
        (_currentWidth, _currentHeight) = (width, height);
        _blocked = new bool[width * height];
        var vertices = new MeshVertex[4 * _blocked.Length];
        var indices = new List<uint>(6 * _blocked.Length);
        for (var cell = 0; cell < _blocked.Length; cell++)
        {
            var area = LocalAreaOf(cell).Grow(-Gap * CellSize);
            for (var corner = 0; corner < 4; corner++)
                vertices[4 * cell + corner] = MeshShapes.Vertex(CornerOf(area, corner), Vector3.UnitY);
            var first = (uint)(4 * cell);
            indices.AddRange(first, first + 1, first + 2, first, first + 2, first + 3);
        }
        _mesh.Replace(vertices, [.. indices]);
    }

    /// <summary>The rows run out to sea, away from the edge at the grid's origin.</summary>
    Rect LocalAreaOf(int cell)
    {
        var (row, column) = Math.DivRem(cell, _currentWidth);
        return new((column - _currentWidth / 2) * CellSize, -(row + 1) * CellSize, CellSize, CellSize);
    }

    /// <summary>Clockwise seen from above.</summary>
    static Vector3 CornerOf(Rect area, int corner) =>
        new(corner < 2 ? area.Min.X : area.Max.X, 0, corner is 0 or 3 ? area.Min.Y : area.Max.Y);

    void UpdateCellColors()
    {
        if (!SceneObject.ActiveSelf || _blocked.Length == 0) return;
        _isOutdated = false;
        FindCandidates();
        var hasChanged = false;
        for (var cell = 0; cell < _blocked.Length; cell++)
        {
            _blocked[cell] = IsBlocked(LocalAreaOf(cell));
            var isEven = (cell / _currentWidth + cell % _currentWidth + _gridIndex) % 2 == 0;
            var color = _blocked[cell] ? _blockedColor : isEven ? _evenColor : _oddColor;
            for (var corner = 0; corner < 4; corner++) hasChanged |= Paint(ref _mesh.Vertices[4 * cell + corner], color);
        }
        if (hasChanged) _mesh.Changed();
    }

    void FindCandidates()
    {
        _candidates.Clear();
        MoveCellTo(LocalAreaOf(0).Include(LocalAreaOf(_blocked.Length - 1)));
        foreach (var building in Community.PlayerCommunity?.Buildables ?? [])
        {
            building.BlockingPolygon.Update(checkPosition: true);
            if (building.BlockingPolygon.Bounds.Overlaps(_cell.Bounds)) _candidates.Add(building.BlockingPolygon);
        }
    }

    bool IsBlocked(Rect localArea)
    {
        if (_candidates.Count == 0) return false;
        MoveCellTo(localArea);
        foreach (var candidate in _candidates)
            if (_cell.IsOverlapping(candidate)) return true;
        return false;
    }

    void MoveCellTo(Rect localArea)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        for (var corner = 0; corner < 4; corner++)
            corners[corner] = Transform.ToWorld(CornerOf(localArea, corner)).Vector2TopDown();
        _cell.Update(corners);
    }

    /// <summary>
    /// The colour fades out over the last cells on the three sides that face the sea. True when the vertex changed.
    /// </summary>
    bool Paint(ref MeshVertex vertex, Color color)
    {
        const float FadeCells = 2.5f;
        var place = vertex.Position / CellSize;
        var toBorder = MathF.Min(_currentWidth / 2f - MathF.Abs(place.X), _currentHeight + place.Z);
        var painted = (ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A * (toBorder / FadeCells).Clamp01()));
        if (painted == (vertex.Red, vertex.Green, vertex.Blue, vertex.Openness)) return false;
        (vertex.Red, vertex.Green, vertex.Blue, vertex.Openness) = painted;
        return true;

        static byte ToByte(float value) => (byte)Numbers.RoundToInt(value * 255);
    }
}
