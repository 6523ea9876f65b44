namespace WrackleGame;

/// <summary>The frame that a mouse draws around what it wants to choose.</summary>
public sealed class SelectionFrame : UiElement
{
    /// <summary>Pixels that a click may stray.</summary>
    const float ClickSlop = 12;

    static readonly PerScene<SelectionFrame?> Current = new(() => null);

    [Authored] Image _image = null!;

    Vector2 _anchor;
    bool _isActive;

    [OnlyAlive] public static SelectionFrame? Instance => Current.Value.OrNull();

    public static bool IsDrag(Vector2 anchor, Vector2 pointer) => Vector2.Distance(anchor, pointer) > ClickSlop;

    public void InitializeFrame(Vector2 anchor)
    {
        _anchor = anchor;
        _isActive = true;
    }

    public void DrawSelectionFrame(Vector2 pointer)
    {
        if (!_isActive) return;
        var shows = IsDrag(_anchor, pointer);
        _image.SceneObject.SetActive(shows);
        if (!shows) return;
        var parent = Transform.Parent!;
        var (a, b) = (parent.ToLocal(new(_anchor, 0)), parent.ToLocal(new(pointer, 0)));
        RectTransform.LocalPosition = (a + b) / 2;
        RectTransform.SizeDelta = Vector2.Abs(new(a.X - b.X, a.Y - b.Y));
    }

    public void HideFrame()
    {
        if (!_isActive) return;
        _image.SceneObject.SetActive(false);
        _isActive = false;
    }

    protected override void OnCreated()
    {
        Current.Value = this;
        _image.SceneObject.SetActive(false);
    }

    protected override void OnLateFrame()
    {
        if (_isActive && UIManager.State != UIState.Selecting)
        {
            // A key has opened a menu or the chart in the middle of the drag.
            HideFrame();
            UIManager.EndState(UIState.Selecting, UIState.Normal);
        }
        // Another device may still hold the action when the mouse lets go.
        if (!_isActive || !Mouse.WentUp(MouseButton.Left) || WrackleInputManager.GetButton(CtlmapConsts.Action.Interact)) return;
        HideFrame();
        Log.Warning("Selection frame should have been hidden. failsafe activated.", this);
    }
}
