namespace WrackleGame;

/// <summary>A landmark's piece on the chart: its model, its name, and signs for what is still to be done there.</summary>
public sealed class WorldMapLandmark : WorldMapPointOfInterest
{
    public const float PopTime = 0.5f;

    [Authored] WorldMapPiece _piece = null!;
    /// <summary>A raft would be lost beside an island: pieces are brought nearer to this radius.</summary>
    [Authored] float _usualRadius = 30;
    [Authored] Color _emptiedTint = Color.White;
    [Authored] SceneObject _information = null!, _signs = null!, _rescueIcon = null!, _revealMapIcon = null!;
    [Authored] Label _nameText = null!;
    [Authored] TermRef _nothingLeft;
    /// <summary>What the pointer hits, before the piece is scaled.</summary>
    [Authored] Vector3 _hoverSize = new(60);
    /// <summary>Of the ring on the water round the piece, before that is scaled.</summary>
    [Authored] float _ringRadius = 44;

    /// <summary>Between its outline and the middle of a town that sails past on a course.</summary>
    [Authored] float _berth = 80;

    FlatBody? _collider2D;
    MapObstacle? _obstacle;
    Routine? _show;

    /// <summary>Of all pieces: they grow as the view backs away, so that they can still be told apart.</summary>
    public static Vector3 Scale => new(LandmarkSettings.Instance.MapScaling.Evaluate(
        WorldMapManager.WorldMap!.WorldCameraController.ZoomController.CurrentZoomLevel));

    public LandmarkSpawner LandmarkSpawner { get; private set; } = null!;
    public LandmarkBehaviour LandmarkBehaviour { get; private set; } = null!;

    /// <summary>Nobody should have to sail there to find out that the place is picked clean.</summary>
    public override string NameAndNews
    {
        get
        {
            var news = LandmarkBehaviour.ReturnIsCompleted()
                ? _nothingLeft.Text
                : (LandmarkBehaviour as ActionsBehaviour)?.RestTakes;
            return $"{LandmarkSpawner.BearingName}\n{news}".TrimEnd();
        }
    }

    /// <summary>By boat if there is one.</summary>
    public override bool IsInReachFrom(Vector3 town) => LandmarkSpawner.IsInReachFrom(town, LandmarkBehaviour.Reach);

    /// <summary>Its outline in the world.</summary>
    public Polygon Outline { get; private set; } = null!;

    public void Initialize(LandmarkSpawner spawner)
    {
        (LandmarkSpawner, LandmarkBehaviour) = (spawner, spawner.LandmarkBehaviour!);
        List<Vector2> outline = [];
        spawner.PopulateWorldSpaceOutlineVertices(outline);
        Outline = new([.. outline]);
        SceneObject.Name = LandmarkBehaviour.EditorName;
        Transform.LocalRotation = spawner.Rotation;
        _piece.ModelName = LandmarkBehaviour.LandmarkPrefab.GetInChildren<ModelView>(includeInactive: true).OrNull()?.ModelName
            ?? "";
        _piece.Transform.LocalScale = new(MathF.Pow(_usualRadius / MathF.Max(1, Outline.Radius), 0.7f));
        LandmarkBehaviour.UpdatedEvent.Add(OnLandmarkUpdate);
        base.Initialize(spawner);
    }

    protected override void OnEnabled()
    {
        // Just made on an open chart, it has no landmark yet.
        if (LandmarkBehaviour is not null) OnLandmarkUpdate(LandmarkBehaviour, this);
    }

    protected override void OnStarted() => OnLandmarkUpdate(LandmarkBehaviour, this);

    protected override void OnLateFrame()
    {
        if (!IsActive) return;
        _signs.SetActive(!IsArriving);
        if (_show is not { IsDone: false }) Transform.LocalScale = Scale;
        if (_obstacle is not null) return;
        _obstacle = new(Spawner.WorldPosition2D, Outline.Radius + _berth);
        WorldMapManager.WorldMap!.Obstacles.Add(_obstacle);
    }

    protected override void OnDisabled() => _information.SetActive(false);

    protected override void OnDestroyed()
    {
        if (_obstacle is not null) WorldMapManager.WorldMap?.Obstacles.Remove(_obstacle);
    }

    public void Show(bool instant)
    {
        if (IsActive) return;
        Activate();
        if (instant) return;
        Transform.LocalScale = Vector3.Zero;
        _show = StartRoutine(
            Tweener.TweenRoutine(PopTime, Easing.BounceOut, true, new TransformScaleTweener(Transform, Scale.X)));
    }

    public void SetHovered(bool isHovered)
    {
        _nameText.Text = NameAndNews;
        _information.SetActive(isHovered);
        var audio = GameSettings.Instance!.AudioSettings;
        AudioManager.Play(isHovered ? audio.LandmarkHoverEnterAudio : audio.LandmarkHoverExitAudio);
    }

    public void AquireCollider()
    {
        if (_collider2D is not null) return;
        _collider2D = WorldMapManager.WorldMap!.Bodies.Add(Spawner.WorldPosition2D, isFixed: true);
        _collider2D.AddOutline([.. Outline.Points.ToArray().Select(point => point - Spawner.WorldPosition2D)]);
    }

    public void ReleaseCollider()
    {
        _collider2D?.Remove();
        _collider2D = null;
    }

    public bool HasSignAt(Vector2 pointer) => IsSignAt(_rescueIcon, pointer) || IsSignAt(_revealMapIcon, pointer);

    public static bool IsSignAt(SceneObject sign, Vector2 pointer) =>
        sign is { ActiveInHierarchy: true, Transform: RectTransform area }
        && area.ScreenToLocal(pointer, out var place) && (sign.Get<Label>().OrNull()?.TextRect ?? area.Rect).Contains(place);

    public bool RayCast(Ray ray) => ray.Hits(Bounds.Around(Transform.Position, _hoverSize * Transform.LocalScale), out _);

    /// <summary>Whether that point of the chart lies within the ring round its piece, or on its ground.</summary>
    public bool Covers(Vector3 point) =>
        Spawner.WorldPosition.IsInRangeXZ(point, _ringRadius * Transform.LocalScale.X) || Outline.ReturnPointIsOverlapping(point);

    /// <summary>Whether a corner of its outline is that near.</summary>
    public bool IsInSquareRadius(Vector2 center, float squareRadius)
    {
        foreach (var point in Outline.Points)
            if (point.DistanceToSquared(center) < squareRadius) return true;
        return false;
    }

    public Vector3 ReturnClosestPolygonPosition(Vector3 position) =>
        Outline.GetClosestPointOnPolygon(out _, out _, position.Vector2TopDown(), float.MaxValue).Vector3TopDown(0);

    /// <summary>On its piece, which is drawn larger than the landmark is.</summary>
    public Vector2 ReturnClosestMapPosition(Vector2 position)
    {
        var half = _hoverSize.Vector2TopDown() * Scale.X / 2;
        return Vector2.Clamp(position, Spawner.WorldPosition2D - half, Spawner.WorldPosition2D + half);
    }

    public Vector2 ReturnClosestWorldPosition(Vector2 position) =>
        Vector2.Clamp(position, Outline.Bounds.Min, Outline.Bounds.Max);

    /// <summary>Off its mooring, just far enough out for the town to have room.</summary>
    public Vector3 ReturnEntrancePosition()
    {
        var (center, room) = (Spawner.WorldPosition.Leveled(), GameplaySettings.ReturnConstructionRadius());
        var entrance = ReturnMooringOffset();
        // Without a mooring it is entered from where the town is.
        var outwards = (entrance ?? WorldMapManager.WorldMap!.Townheart.Position - center).Direction();
        if (outwards.LengthSquared() == 0) outwards = Vector3.UnitX;
        var position = center + (entrance ?? Vector3.Zero) + outwards * room;
        while (IsInSquareRadius(position.Vector2TopDown(), room * room)) position += outwards;
        return position;
    }

    /// <summary>The view turns to it too.</summary>
    public Vector3 SelectAndCalulateEntrancePosition()
    {
        WorldMapManager.WorldMap!.LookAt(Spawner.WorldPosition.Leveled());
        return ReturnEntrancePosition();
    }

    /// <summary>From its middle to where boats come in.</summary>
    public Vector3? ReturnMooringOffset() => LandmarkBehaviour.ReturnMooringPoint().OrNull() is { } mooring
        ? Vector3.Transform(mooring.EntranceTransform.Position.Leveled(), LandmarkSpawner.Rotation)
        : null;

    /// <summary>The chart also has what the compass points to, and each landmark that the town had in sight.</summary>
    protected override void OnSpawnerUpdated(ISpawner spawner)
    {
        // A rumour has its own sign, which leads there as well.
        var isRumoured = spawner.ScoutingState == ScoutingState.Rumored;
        if (LandmarkBehaviour.WasInSight && !isRumoured || LandmarkSpawner.IsBearingActive()) Activate();
    }

    void OnLandmarkUpdate(LandmarkBehaviour behaviour, object trigger)
    {
        if (!SceneObject.ActiveInHierarchy) return;
        _rescueIcon.SetActive(HasOpen<LandmarkActionRescue>());
        _revealMapIcon.SetActive(HasOpen<LandmarkActionRevealMap>());
        _piece.Tint = Color.Lerp(Color.White, _emptiedTint, behaviour.ReturnProgress());
        OnSpawnerUpdated(Spawner);
    }

    bool HasOpen<T>() where T : LandmarkAction =>
        LandmarkBehaviour is ActionsBehaviour behaviour && behaviour.TryReturnAction<T>(out _, includeCompleted: false);
}
