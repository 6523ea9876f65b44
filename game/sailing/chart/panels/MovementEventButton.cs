namespace WrackleGame;

/// <summary>Can be pressed while the planned course can be sailed, and nobody has the player's ear.</summary>
public sealed class MovementEventButton : CustomButton
{
    protected override void OnLateFrame() => Interactable = WorldMapManager.WorldMap is { CanSetSail: true };
}
