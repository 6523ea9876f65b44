namespace WrackleGame;

/// <summary>Something to do with whatever the pointer rests on; it can be used while there is such a thing.</summary>
public abstract class ContextActionBase<T> : ActionBase where T : class
{
    public T? Context { get; private set; }

    public override bool IsInteractable => Context is { } and not IAlive { IsAlive: false };

    public virtual void SetContext(T? context) => Context = context;

    public virtual void Clear() => Context = null;
}

public abstract class SelectionLinkActionBase : ContextActionBase<SelectionLink>;

/// <summary>For one kind of thing: a building, a decoration.</summary>
public abstract class ISelectableActionBase<T> : SelectionLinkActionBase where T : class
{
    public T? Selectable { get; private set; }

    public override bool IsInteractable => Selectable is { } and not IAlive { IsAlive: false };

    public override void SetContext(SelectionLink? context)
    {
        base.SetContext(context);
        SetSelectable(context.OrNull()?.ReturnSelectable<T>());
    }

    public virtual void SetSelectable(T? selectable) => Selectable = selectable;

    public override void Clear()
    {
        base.Clear();
        Selectable = null;
    }
}
