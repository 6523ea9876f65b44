namespace WrackleGame;

/// <summary>Something to do with whatever the pointer rests on; it can be used while there is such a thing.</summary>
public abstract class ContextActionBase<T> : ActionBase where T : class
{
    public T? Context { get; private set; }

    public override bool IsInteractable => Context is { } and not IAlive { IsAlive: false };

    public virtual void SetContext(T? context) => Context = context;

    public virtual void Clear() => Context = null;
}
