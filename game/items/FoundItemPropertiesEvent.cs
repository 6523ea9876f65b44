namespace WrackleGame;

/// <summary>A community holds a kind of item for the first time.</summary>
public sealed class FoundItemPropertiesEvent(GameEventType eventType, ItemProperties properties, Community community)
    : GameEvent(eventType)
{
    public ItemProperties ItemProperties => properties;

    public Community Community => community;
}
