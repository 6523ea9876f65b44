namespace WrackleGame;

/// <summary>What a selection is, and what a notification points at. Saves store the numbers.</summary>
public enum ObjectType
{
    None = 0,
    Buildable = 1,
    CommunityMember = 2,
    Agent = 5,
    Marker = 7,
    Landmark = 9,
    FishingSpot = 10,
    LandmarkInteractable = 11,
    Bird = 12,
    Research = 13,
    Day = 14,
    Decoration = 15,
    Tutorial = 16,
    Quest = 17,
}

/// <summary>Something in the world that can be chosen.</summary>
public interface ISelectable : IAlive
{
    ObjectType ObjectType { get; }
    SceneObject SceneObject { get; }
}
