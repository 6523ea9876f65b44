namespace Keel;

/// <summary>One action in play: its bindings, and what the player does with them now.</summary>
sealed class ActionState(InputAction action)
{
    const float ShortPress = 0.25f, LongPress = 0.7f, DoublePress = 0.35f;
    const float RepeatDelay = 0.4f, RepeatInterval = 1 / 8f;

    Push[] _pushes = [];
    float _pressedAt = float.NegativeInfinity, _releasedAt = float.NegativeInfinity, _heldFor, _heldBefore;

    public InputAction Action => action;

    public List<InputBinding> Bindings { get; } = [.. action.DefaultBindings];

    public float Value { get; private set; }
    public bool IsHeld { get; private set; }
    public bool WentDown { get; private set; }
    public bool WentUp { get; private set; }

    /// <summary>In the one frame in which the hold becomes that long.</summary>
    public bool IsShortPress => HasPassed(ShortPress);
    public bool IsLongPress => HasPassed(LongPress);

    /// <summary>The second of two quick presses ends.</summary>
    public bool IsDoublePressUp { get; private set; }

    /// <summary>Pressed, and again and again while it is held.</summary>
    public bool IsRepeating => WentDown || IsHeld && RepeatsAfter(_heldFor) > RepeatsAfter(_heldBefore);

    public float HeldFor => _heldFor;

    /// <summary>The frame in which it last went down.</summary>
    public int PressedIn { get; private set; } = -1;

    /// <param name="isTaken">Somebody else has the keys: all are let go.</param>
    public void Update(bool isTaken)
    {
        if (_pushes.Length != Bindings.Count) _pushes = new Push[Bindings.Count];
        bool anyHeld = false, anyDown = false, anyUp = false, isHeldThroughout = false;
        var value = 0f;
        for (var i = 0; i < _pushes.Length; i++)
        {
            ref var push = ref _pushes[i];
            if (isTaken) push.LetGo();
            else push.Read(Bindings[i]);
            value += push.Value;
            anyHeld |= push.IsHeld;
            anyDown |= push.WentDown;
            anyUp |= push.WentUp;
            isHeldThroughout |= push is { IsHeld: true, WentDown: false };
        }
        Value = value;
        // A second key of the same action neither presses it again nor lets it go.
        WentDown = anyDown && !isHeldThroughout;
        WentUp = anyUp && !isHeldThroughout;
        IsHeld = anyHeld;
        KeepTime();
    }

    void KeepTime()
    {
        var now = Clock.UnscaledNow;
        IsDoublePressUp = false;
        _heldBefore = _heldFor;
        if (WentDown)
        {
            _pressedAt = now;
            PressedIn = Frame.Number;
            _heldBefore = _heldFor = 0;
        }
        // Not up to the frame that finds it let go: one slow frame would turn a click into a long press.
        else if (IsHeld) _heldFor = now - _pressedAt;
        if (!WentUp) return;
        IsDoublePressUp = now - _releasedAt <= DoublePress && _heldFor <= DoublePress;
        // A third quick press begins a new pair.
        _releasedAt = IsDoublePressUp ? float.NegativeInfinity : now;
    }

    static int RepeatsAfter(float held) => held < RepeatDelay ? 0 : 1 + (int)((held - RepeatDelay) / RepeatInterval);

    bool HasPassed(float time) => IsHeld && _heldFor >= time && _heldBefore < time;
}
