namespace WrackleGame;

/// <summary>Something on a landmark that a drifter walks up to.</summary>
public abstract class LandmarkInteractable : Component;
