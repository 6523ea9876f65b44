namespace WrackleGame;

/// <summary>Knows what the player is doing: playing, building, reading a menu.</summary>
public sealed class UIManager : Component
{
    readonly Stack<UIState> _states = new([UIState.Normal]);

    public static UIState State => GameManager.UIManager?._states.Peek() ?? UIState.Normal;

    public static bool IsPaused => State is UIState.Paused or UIState.Typing or UIState.GameTimePaused;

    public bool IsGamePaused => IsPaused;

    public void Initialize() { }

    public void PauseGame(UIState state)
    {
        _states.Push(state);
        if (state != UIState.GameTimePaused) GameSpeedManager.Pause();
    }

    public void UnpauseGame()
    {
        if (_states.Count > 1) _states.Pop();
        if (_states.Count == 1) GameSpeedManager.Unpause();
    }

    public void Clear()
    {
        _states.Clear();
        _states.Push(UIState.Normal);
        GameSpeedManager.Reset();
    }
}
