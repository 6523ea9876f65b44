namespace Keel;

/// <summary>Holds static state, so that a test can start from nothing.</summary>
public static class Slots
{
    static readonly List<Action> Resets = [];

    internal static void Add(Action reset)
    {
        lock (Resets) Resets.Add(reset);
    }

    public static void ResetProcess()
    {
        lock (Resets) Resets.ForEach(reset => reset());
    }
}

/// <summary>One value for the whole process, made when first asked for.</summary>
public sealed class PerProcess<T>
{
    readonly Func<T> _make;
    T _value = default!;
    bool _isMade;

    public PerProcess(Func<T> make)
    {
        _make = make;
        Slots.Add(() => (_value, _isMade) = (default!, false));
    }

    public T Value
    {
        get
        {
            if (!_isMade) Value = _make();
            return _value;
        }
        set => (_value, _isMade) = (value, true);
    }
}
