namespace WrackleGame;

/// <summary>Tells quick clicks and double clicks of one mouse button from long presses. Its owner asks once a frame.</summary>
public sealed class MouseClicks(MouseButton button)
{
    const float CLICK_INTERVAL = 0.15f, DOUBLE_CLICK_INTERVAL = 0.3f;

    float _downAt = float.NegativeInfinity, _upAt = float.NegativeInfinity, _clickedAt = float.NegativeInfinity;
    IMouseSource? _inputSource;

    public bool Down { get; private set; }
    public bool Hold { get; private set; }
    public bool Up { get; private set; }
    public bool Click { get; private set; }
    public bool DoubleClick { get; private set; }

    public float HoldTime => Hold ? Clock.RealNow - _downAt : 0;

    /// <summary>How long it was held, in the frame in which it is let go.</summary>
    public float HeldTime => Up ? _upAt - _downAt : 0;

    /// <summary>In place of the real mouse.</summary>
    public void SetInputSource(IMouseSource source) => _inputSource = source;

    public void ClearInputSource() => _inputSource = null;

    public void LateUpdate()
    {
        (Down, Hold, Up) = _inputSource is { } source
            ? (source.GetButtonDown(button), source.GetButton(button), source.GetButtonUp(button))
            : (Mouse.WentDown(button), Mouse.IsHeld(button), Mouse.WentUp(button));
        Click = DoubleClick = false;
        if (Down) _downAt = Clock.RealNow;
        if (Up) OnMouseButtonUp();
    }

    public void OnMouseButtonUp()
    {
        _upAt = Clock.RealNow;
        if (_upAt - _downAt > CLICK_INTERVAL) return;
        DoubleClick = _upAt - _clickedAt <= DOUBLE_CLICK_INTERVAL;
        Click = !DoubleClick;
        if (Click) _clickedAt = _upAt;
    }
}
