namespace WrackleGame;

/// <summary>A short text that rises from a point of the world and goes.</summary>
public sealed class TextPopup : UiElement
{
    [Authored] Label _text = null!;
    [Authored] float _disappearTime = 1;
    /// <summary>Units per second.</summary>
    [Authored] float _moveSpeed = 10;
    [Authored] Vector3 _moveDirection = Vector3.UnitY;

    float _timer;

    public static TextPopup Spawn(Vector3 position, string text)
    {
        var popup = TextPopupPool.Instance.Get();
        popup.Initialize(position, text);
        return popup;
    }

    public void Initialize(Vector3 position, string text)
    {
        Transform.Position = position;
        _text.Text = text;
        _timer = _disappearTime;
    }

    // Whatever the town's speed, but not behind a menu.
    protected override void OnFrame()
    {
        var seconds = GameSpeedManager.PausableUnscaledDeltaTime;
        Transform.Position += _moveDirection.Direction() * _moveSpeed * seconds;
        if (Camera.Main.Exists()) Transform.Rotation = Camera.Main.Transform.Rotation;
        if ((_timer -= seconds) <= 0) TextPopupPool.Instance.Add(this);
    }
}

/// <summary>Keeps the texts that are gone for the next ones.</summary>
public sealed class TextPopupPool : Component
{
    static readonly PerScene<TextPopupPool?> Current = new(() => null);

    readonly Stack<TextPopup> _pool = [];

    public static TextPopupPool Instance =>
        Current.Value.OrNull() ?? (Current.Value = new SceneObject("TextPopupPool").Add<TextPopupPool>());

    public TextPopup Get()
    {
        if (!_pool.TryPop(out var popup)) popup = GameSettings.Instance!.FXSettings.TextPopupPrefab.Instantiate();
        popup.SceneObject.SetActive(true);
        return popup;
    }

    public void Add(TextPopup popup)
    {
        popup.SceneObject.SetActive(false);
        _pool.Push(popup);
    }
}
