namespace WrackleGame;

/// <summary>Sizes the UI to the window and to what the player set.</summary>
public sealed class CanvasScaleSetter : UiElement
{
    static readonly Vector2 Design = new(1400, 850);

    Canvas? _canvas;
    float _scaleModifier = 1;

    protected override void OnCreated() => _canvas = GetInChildren<Canvas>(includeInactive: true);

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.UIScaleSettingChanged, OnScaleChanged);
        Screen.Changed.Value.Add(UpdateCanvasScaleFactor);
        UpdateCanvasScaleFactor();
        Settings.InvokeOnInitialized(() => SetCanvasScale(Settings.Instance!.GraphicsPlayerData.UIScale));
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.UIScaleSettingChanged, OnScaleChanged);
        Screen.Changed.Value.Remove(UpdateCanvasScaleFactor);
    }

    public void SetCanvasScale(float scaleModifier)
    {
        _scaleModifier = scaleModifier;
        UpdateCanvasScaleFactor();
    }

    void UpdateCanvasScaleFactor()
    {
        if (!_canvas.Exists()) return;
        var fit = Screen.SafeArea.Size / Design;
        // No smaller than can be read, and no larger than a small window holds.
        _canvas.ScaleFactor = MathF.Max(0.5f, MathF.Min(fit.X, fit.Y) * Math.Clamp(_scaleModifier, 0.85f, 1.3f));
    }

    void OnScaleChanged(GameEvent? gameEvent)
    {
        if (gameEvent is SettingsEvent settings) SetCanvasScale(settings.UIScale);
    }
}
