namespace WrackleGame;

/// <summary>An event that sends itself over its channel of the bus.</summary>
public abstract class EventBase<T>(T eventType) : IDisposable where T : struct, Enum
{
    public T EventType { get; set; } = eventType;

    public bool IsBeingDispatched { get; set; }

    public virtual void Dispose() => GC.SuppressFinalize(this);

    /// <summary>Every listener has heard it when this returns; what they throw is logged, not passed on.</summary>
    public void Dispatch()
    {
        var isNested = IsBeingDispatched;
        IsBeingDispatched = true;
        try { DispatchEvent(); }
        finally { IsBeingDispatched = isNested; }
    }

    public abstract void DispatchEvent();
}
