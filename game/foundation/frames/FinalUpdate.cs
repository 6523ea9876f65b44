namespace WrackleGame;

/// <summary>
/// Calls actions after all frame hooks, and again at the very end of the frame. The same action waits only once in each list, a
/// failing one costs only itself, and those of destroyed objects are dropped.
/// </summary>
public static class FinalUpdate
{
    sealed class State
    {
        public readonly Signal Listeners = new(), OneShots = new();
        public readonly Signal EndOfFrameListeners = new(), EndOfFrameOneShots = new();
        public readonly Signal GameStartOneShots = new();
        public bool IsInFrame;
    }

    static readonly PerProcess<State> Current = new(() => new());

    /// <summary>After the frame hooks of every frame.</summary>
    public static void Register(Action action) => Joined().Listeners.AddOnce(action);

    public static bool Unregister(Action action) => Current.Value.Listeners.Remove(action);

    /// <summary>After this frame's hooks, behind the standing actions; registered there, after the next frame's.</summary>
    public static void RegisterOneShot(Action action) => Joined().OneShots.AddOnce(action);

    /// <summary>At the end of every frame, after drawing.</summary>
    public static void RegisterEndOfFrame(Action action) => Joined().EndOfFrameListeners.AddOnce(action);

    public static bool UnregisterEndOfFrame(Action action) => Current.Value.EndOfFrameListeners.Remove(action);

    public static void RegisterEndOfFrameOneShot(Action action) => Joined().EndOfFrameOneShots.AddOnce(action);

    /// <summary>When the game next starts.</summary>
    public static void RegisterGameStartOneShot(Action action)
    {
        var isFirst = Current.Value.GameStartOneShots.Count == 0;
        Current.Value.GameStartOneShots.AddOnce(action);
        if (isFirst) AwaitGameStart();
    }

    /// <summary>
    /// Late in the frame in which the game next starts, when all have had their start hooks and the story listens. For work
    /// that a save has interrupted: what it brings about is news, and nobody may miss it.
    /// </summary>
    public static void RegisterPlayResumedOneShot(Action action) => RegisterGameStartOneShot(() => RegisterOneShot(action));

    /// <summary>The game that they waited for will never start.</summary>
    public static void ClearGameStartOneShots() => Current.Value.GameStartOneShots.Clear();

    /// <summary>The bus forgets its listeners at each scene load, but not what waits for the game's start.</summary>
    internal static void AwaitGameStart()
    {
        if (Current.Value.GameStartOneShots.Count > 0) GameEventDispatcher.AddListener(GameEventType.GameStart, OnGameStart);
    }

    static void OnGameStart(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, OnGameStart);
        Current.Value.GameStartOneShots.RaiseAndClear();
    }

    static State Joined()
    {
        var state = Current.Value;
        if (state.IsInFrame) return state;
        state.IsInFrame = true;
        Frame.Join(Stage.Late, () =>
        {
            state.Listeners.Raise();
            state.OneShots.RaiseAndClear();
        }, order: int.MaxValue);
        Frame.Join(Stage.End, () =>
        {
            state.EndOfFrameListeners.Raise();
            state.EndOfFrameOneShots.RaiseAndClear();
        });
        return state;
    }
}
