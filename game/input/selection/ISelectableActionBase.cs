/*
 * Finds the T behind a selection link whenever the context is set, and lets that T, not the link,
 * decide whether the action can be used.
 */
namespace WrackleGame;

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
        // Set directly, so an override of SetSelectable doesn't hear of it.
        Selectable = null;
    }
}
