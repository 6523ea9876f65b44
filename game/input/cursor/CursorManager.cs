namespace WrackleGame;

/// <summary>
/// Decides what the pointer means in the world: each frame it finds what lies under it, offers what can be done there, lets
/// clicks select, and runs the tool that the player holds.
/// </summary>
[Order(-700)]
public sealed partial class CursorManager : SceneBehaviour, ICancelable
{
    /// <summary>How far the pointer's ray reaches.</summary>
    public const float Reach = 500;

    [Authored] CursorContext[] _contextsPrefabs = [];
    [Authored] float _raycastDistance = Reach;

    CursorContext[] _contexts = [];
    SelectionLinkCursorContext? _selectionLinkContext;
    Selector? _selector;

    static readonly PerScene<Vector3> Building = new(() => Vector3.Zero);

    [OnlyAlive] static CursorManager? Instance => GameManager.CursorManager;

    /// <summary>The point of the water where the pointer would build.</summary>
    public static Vector3 BuildingPosition => Building.Value;

    public CursorSettings Settings { get; private set; } = null!;
    public float RaycastDistance => _raycastDistance;

    /// <summary>Where the pointer is on the screen.</summary>
    public Vector2 Position { get; private set; }
    public Ray Ray { get; private set; }

    /// <summary>What can be chosen under the pointer.</summary>
    public SelectionLink? SelectionLink { get; private set; }
    public CursorContext? Context { get; private set; }

    public static bool TryReturnInstance([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out CursorManager? instance) =>
        (instance = Instance).Exists();

    /// <summary>Moves the build position to where another ray meets the water.</summary>
    public static void RaycastBuildPosition(Ray ray, float maxDistance) => Instance?.UpdateBuildPosition(ray, maxDistance);

    public void Initialize()
    {
        Settings = GameManager.Settings!.CursorSettings;
        _contexts = [.. _contextsPrefabs.Select(context => context.Copy())];
        _selectionLinkContext = _contexts.OfType<SelectionLinkCursorContext>().LastOrDefault();
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
    }

    protected override void OnStarted()
    {
        _selector = Selector.CreateInstance();
        OnActiveInputUpdated(null);
    }

    protected override void OnDestroyed()
    {
        Properties?.DeactivateImmediately();
        if (_selector is not null) Selector.DestroyInstance();
    }

    protected override void OnFrame()
    {
        if (CameraController.MainCamera is not { } camera) return;
        Position = WrackleInputManager.MousePosition;
        Ray = camera.ScreenToRay(Position);
        UpdateBuildPosition(Ray, _raycastDistance);
        SelectionLink = FindSelectionLink(Ray);
        UpdateCursorContext();
        if (Context is { Interactable: true } context) context.EnableRadialMenu();
        if (WrackleInputManager.HasCrosshair) _selector?.CancelFrame();
        else _selector?.Update(Position, _selectionLinkContext?.SelectionLink);
        UpdateCursorProperties();
    }

    /// <summary>What can be chosen at a point of the screen.</summary>
    public SelectionLink? FindSelectionLink(Vector2 position) =>
        CameraController.MainCamera is { } camera ? FindSelectionLink(camera.ScreenToRay(position)) : null;

    /// <summary>What is under the pointer for a tool that works on buildings, and so looks through drifters and birds.</summary>
    public SelectionLink? FindBuiltSelectionLink()
    {
        if (SelectionLink.OrNull() is not { Type: not (ObjectType.Buildable or ObjectType.Decoration) }) return SelectionLink;
        return Picking.Find(Ray, _raycastDistance, (int)Settings.SelectionMask);
    }

    // Whoever passes behind a building's sign is hidden by it.
    SelectionLink? FindSelectionLink(Ray ray) =>
        Physics.Raycast(ray, _raycastDistance, (int)(WorldLayers.Creatures | WorldLayers.Signs), out var hit)
        && !hit.Collider.TryGet<WorldIcon>(out _)
            ? LandmarkRescueable.FindHost(hit.Collider).OrNull() ?? hit.Collider.GetInChildren<SelectionLink>()
            : Picking.Find(ray, _raycastDistance, (int)Settings.SelectionMask);

    void UpdateBuildPosition(Ray ray, float maxDistance)
    {
        if (Physics.Raycast(ray, maxDistance, (int)Settings.BuildingPositionMask, out var hit))
            Building.Value = hit.Point.Leveled();
    }

    void UpdateCursorContext()
    {
        var isBlocked = UIManager.HasFlagsSet(PanelContainerFlags.BlockCursorContext);
        Crosshair.SetBlocked(isBlocked || WrackleInputManager.IsJoystickMouse);
        if (!WrackleInputManager.IsJoystick) Crosshair.SetAim(WrackleTouchInput.IsAiming ? Position : null);
        // The ring is for what it was opened on, whatever sails past under the crosshair meanwhile.
        if (RadialMenu.IsEnabled) return;
        var isBusy = Properties is not null || !WrackleInputManager.IsPointingAtWorld;
        SetCursorContext(isBlocked || isBusy ? null : FindContext());
    }

    /// <summary>The first that takes the frame.</summary>
    CursorContext? FindContext()
    {
        foreach (var context in _contexts)
            if (context.TryActivate(this)) return context;
        return null;
    }

    public void SetCursorContext(CursorContext? context)
    {
        if (context == Context) return;
        Context?.Deactivate();
        Context = context;
        Crosshair.SetContext(context);
        if (context is null) SetCursorState(CursorState.Normal);
    }

    static void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        if (WrackleInputManager.IsJoystick) Crosshair.Enable();
        else Crosshair.Disable();
        if (HasTool) MakeRoom();
    }
}
