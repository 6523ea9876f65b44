namespace WrackleGame;

/// <summary>What the player has chosen on the chart.</summary>
/// <param name="Point">Where he has pointed.</param>
/// <param name="End">Where the town is to lie.</param>
/// <param name="Place">What is there, if that has a name.</param>
/// <param name="IsTrial">He only tries out what the way would cost.</param>
public sealed record MapGoal(Vector3 Point, Vector3 End, WorldMapPointOfInterest? Place = null, bool IsTrial = false);
