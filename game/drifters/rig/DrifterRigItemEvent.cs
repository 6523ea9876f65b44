using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The moment in a clip at which an item appears on the drifter or leaves it. The task that listens says which item.
/// </summary>
public sealed class DrifterRigItemEvent : Asset
{
    public enum ID { SetItem = 0, ClearItem = 1 }

    [Authored] ID _id;
    [Authored] AnimationTools.Socket _target;
    [Authored] SceneObject? _empty;
    [Authored] Dictionary<ItemProperties, SceneObject> _itemObjects = [];

    public ID Id => _id;

    /// <summary>Of the drifter whose clip is passing this moment.</summary>
    public AnimationTools? AnimationTools { get; private set; }

    public void Dispatch(AnimationTools animationTools)
    {
        AnimationTools = animationTools;
        animationTools.DrifterRigEvent.Raise(this);
    }

    /// <summary>A kind without an entry shows nothing new.</summary>
    public void SetItem(ItemProperties itemProperties)
    {
        if (TryReturnObject(itemProperties, out var shown)) SetObject(shown);
    }

    public void ClearItem() => SetObject(_empty);

    public void SetObject(SceneObject? template) => AnimationTools.OrNull()?.SetSocket(_target, template);

    public bool TryReturnObject(ItemProperties itemProperties, [NotNullWhen(true)] out SceneObject? template) =>
        _itemObjects.TryGetValue(itemProperties, out template);
}
