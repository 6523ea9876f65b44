namespace WrackleGame;

/// <summary>Hears a combination of keys: all are held, and the last one goes down.</summary>
public sealed class VessaInputEvent : Component
{
    [Authored] Key[] _keys = [];

    public Signal OnTriggered { get; } = new();

    protected override void OnFrame()
    {
        if (_keys.Length > 0 && Keyboard.WentDown(_keys[^1]) && Array.TrueForAll(_keys[..^1], Keyboard.IsHeld))
            OnTriggered.Raise();
    }
}
