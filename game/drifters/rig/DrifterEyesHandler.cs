namespace WrackleGame;

/// <summary>
/// Lets a figure blink, each in its own rhythm and whatever the game's speed, and shuts its eyes in sleep and death.
/// </summary>
public sealed class DrifterEyesHandler : Component
{
    public enum EyeState { Neutral = 0, Closed = 1, Dead = 2 }

    const string EyesGroup = "eyes";

    [Authored] ModelView _figure = null!;
    [Authored] RangedFloat _betweenBlinkTimerRange = new(3, 6);
    [Authored] float _blinkTime = 0.25f;

    string _openEyes = "open";
    float _betweenBlinkTime;
    float _betweenBlinkCurrentTimer;
    float _blinkLeft;

    public EyeState State { get; private set; }

    /// <summary>Also closed during a blink.</summary>
    public EyeState Shown { get; private set; }

    public bool IsBlinking => State == EyeState.Neutral;

    protected override void OnCreated() => _betweenBlinkTime = _betweenBlinkTimerRange.ReturnRandom();

    protected override void OnFrame()
    {
        if (_blinkLeft > 0 && (_blinkLeft -= Clock.UnscaledDelta) <= 0) SetEyeMaterial(State);
        if (!IsBlinking || (_betweenBlinkCurrentTimer += Clock.UnscaledDelta) < _betweenBlinkTime) return;
        (_betweenBlinkCurrentTimer, _blinkLeft) = (0, _blinkTime);
        SetEyeMaterial(EyeState.Closed);
    }

    /// <summary>How the eyes look when they are open.</summary>
    public void SetEyes(DrifterLookPart eyes)
    {
        _openEyes = eyes.Variants.GetValueOrDefault(EyesGroup, _openEyes);
        SetEyeMaterial(State);
    }

    public void UpdateEyestate(Activity activity)
    {
        State = activity switch { Activity.Sleeping => EyeState.Closed, Activity.Dead => EyeState.Dead, _ => EyeState.Neutral };
        if (State != Shown) SetEyeMaterial(State);
    }

    public void SetEyeMaterial(EyeState state)
    {
        Shown = state;
        _figure.SetVariant(EyesGroup, state switch { EyeState.Closed => "closed", EyeState.Dead => "dead", _ => _openEyes });
    }
}
