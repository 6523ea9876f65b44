namespace WrackleGame;

/// <summary>
/// The mark that stands in for a pointer and shows what lies under it: in the middle of the screen while a gamepad steers, and
/// where a tool is aimed when the finger has gone.
/// </summary>
public sealed class Crosshair : UiElement
{
    public sealed class CursorStateSprite
    {
        [Authored] CursorState _cursorState;
        [Authored] Sprite _sprite = null!;

        public CursorState CursorState => _cursorState;
        public Sprite Sprite => _sprite;
    }

    static readonly PerScene<Crosshair?> Current = new(() => null);

    [Authored] string _hoverTrigger = "Hover";
    [Authored] string _normalTrigger = "Normal";
    [Authored] Image _iconImage = null!;
    [Authored] CursorStateSprite[] _cursorStateSprites = [];

    bool _active, _blocked;
    CursorState _cursorState;
    CursorContext? _context;
    Animator? _animator;

    /// <summary>A context without one leaves it to the pointer's state: a lost gull has no actions, but can be rescued.</summary>
    Sprite? Icon => _context?.CrosshairIcon
        ?? Array.Find(_cursorStateSprites, entry => entry.CursorState == _cursorState)?.Sprite;

    [OnlyAlive] static Crosshair? Instance => Current.Value.OrNull();

    public static void Enable()
    {
        if (Instance is not { } crosshair) return;
        crosshair.RectTransform.AnchoredPosition = default;
        crosshair.SetActive(true);
    }

    public static void Disable()
    {
        if (Instance is not { } crosshair) return;
        crosshair.SetActive(false);
        crosshair.ShowContext(null);
    }

    /// <summary>On a point of the screen, for fingers; none puts the mark away.</summary>
    public static void SetAim(Vector2? aim)
    {
        if (Instance is not { } crosshair) return;
        if (crosshair._active != aim is not null) crosshair.SetActive(aim is not null);
        if (aim is { } point && crosshair.Transform.Parent is RectTransform area && area.ScreenToLocal(point, out var place))
            crosshair.RectTransform.LocalPosition = new(place, 0);
    }

    public static void SetBlocked(bool blocked)
    {
        if (Instance is not { } crosshair || crosshair._blocked == blocked) return;
        crosshair._blocked = blocked;
        crosshair.SetActive(crosshair._active);
    }

    public static void SetContext(CursorContext? context) => Instance?.ShowContext(context);

    public static void SetCursorState(CursorState state) => Instance?.ShowCursorState(state);

    /// <summary>Shown between the start of a game and the next load, unless a window is in the way.</summary>
    public void SetActive(bool active)
    {
        _active = active;
        SceneObject.SetActive(_active && !_blocked && !LoadingScreen.IsLoading);
    }

    protected override void OnCreated()
    {
        if (Instance.Exists())
        {
            SceneObject.Destroy();
            return;
        }
        Current.Value = this;
        _animator = Get<Animator>();
        SetCrosshairIcon(null);
        GameEventDispatcher.AddListener(GameEventType.GameStartedLoading, OnGameStartedLoading);
        GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStart);
        SetActive(_active);
    }

    protected override void OnLateFrame()
    {
        if (_iconImage.Sprite != Icon) SetCrosshairIcon(Icon);
    }

    void OnGameStartedLoading(GameEvent? gameEvent) => SceneObject.SetActive(false);

    void OnGameStart(GameEvent? gameEvent) => SetActive(_active);

    void ShowContext(CursorContext? context)
    {
        if (context == _context) return;
        _context = context;
        Refresh();
    }

    void ShowCursorState(CursorState state)
    {
        if (state == _cursorState) return;
        _cursorState = state;
        Refresh();
    }

    void Refresh()
    {
        SetCrosshairIcon(Icon);
        SetAnimatorTrigger(_context is null && Icon is null ? _normalTrigger : _hoverTrigger);
    }

    void SetCrosshairIcon(Sprite? icon)
    {
        _iconImage.Sprite = icon;
        _iconImage.SceneObject.SetActive(icon is not null);
    }

    void SetAnimatorTrigger(string trigger)
    {
        if (!_animator.Exists()) return;
        _animator.ResetTrigger(_hoverTrigger);
        _animator.ResetTrigger(_normalTrigger);
        _animator.SetTrigger(trigger);
    }
}
