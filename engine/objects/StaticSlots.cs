namespace Keel;

/// <summary>All static state that changes in play sits in slots, so that scenes and tests end clean.</summary>
public static class StaticSlots
{
    static readonly List<Action> ProcessSlots = [];
    static readonly List<Action<Scene?>> SceneSlots = [];

    /// <summary>Empties every slot: the state of a freshly started process.</summary>
    public static void ResetAll()
    {
        ResetScene(null);
        lock (ProcessSlots)
            foreach (var reset in ProcessSlots.ToArray()) reset();
    }

    /// <summary>Empties what was filled while the scene was current; with null what any scene filled.</summary>
    internal static void ResetScene(Scene? scene)
    {
        lock (SceneSlots)
            foreach (var reset in SceneSlots.ToArray()) reset(scene);
    }

    internal static void Register(Action reset) { lock (ProcessSlots) ProcessSlots.Add(reset); }

    internal static void Register(Action<Scene?> reset) { lock (SceneSlots) SceneSlots.Add(reset); }
}

/// <summary>A static value that lives as long as the process; tests empty it.</summary>
public sealed class PerProcess<T>
{
    readonly Func<T> _make;
    T _value;

    public PerProcess(Func<T> make)
    {
        _make = make;
        _value = make();
        StaticSlots.Register(() => _value = _make());
    }

    public ref T Value => ref _value;
}

/// <summary>A static value that is emptied after the last OnDestroyed of the scene that filled it.</summary>
public sealed class PerScene<T>
{
    readonly Func<T> _make;
    T _value = default!;
    Scene? _filledBy;
    bool _filled;

    public PerScene(Func<T> make)
    {
        _make = make;
        StaticSlots.Register(Reset);
    }

    public T Value
    {
        get
        {
            if (!_filled) Fill(_make());
            return _value;
        }
        set => Fill(value);
    }

    void Fill(T value)
    {
        _value = value;
        _filled = true;
        _filledBy = Scenes.Current;
    }

    void Reset(Scene? scene)
    {
        if (!_filled || scene is not null && _filledBy != scene) return;
        _filled = false;
        _filledBy = null;
        _value = default!;
    }
}
