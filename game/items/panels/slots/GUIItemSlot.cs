namespace WrackleGame;

/// <summary>A place in a panel that shows a kind of item.</summary>
public interface GUIItemSlot : IAlive
{
    SceneObject SceneObject { get; }

    Transform Transform { get; }

    void Initialize(ItemProperties itemProperties, int amount, bool showCounter);
}
