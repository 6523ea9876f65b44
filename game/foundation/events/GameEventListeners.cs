namespace WrackleGame;

/// <summary>Listeners of game events that are removed all at once. An event of another class than expected is ignored.</summary>
public sealed class GameEventListeners
{
    readonly List<(GameEventType Type, Action<GameEvent?> Listener)> _listeners = [];

    public void Add(GameEventType type, Action handler) => Register(type, _ => handler());

    public void Add<T>(GameEventType type, Action<T> handler) where T : GameEvent =>
        Register(type, gameEvent =>
        {
            if (gameEvent is T news) handler(news);
        });

    /// <summary>Adding the same listener twice is adding it once.</summary>
    public void AddOnce(GameEventType type, Action<GameEvent?> listener)
    {
        if (!_listeners.Contains((type, listener))) Register(type, listener);
    }

    public void RemoveAll()
    {
        foreach (var (type, listener) in _listeners) GameEventDispatcher.RemoveListener(type, listener);
        _listeners.Clear();
    }

    void Register(GameEventType type, Action<GameEvent?> listener)
    {
        _listeners.Add((type, listener));
        GameEventDispatcher.AddListener(type, listener);
    }
}
