namespace WrackleGame;

/// <summary>"Set sail". It can be pressed while the planned course can be sailed.</summary>
public sealed class MovementEventButton : CustomButton
{
    protected override void OnLateFrame() => Interactable = WorldMapManager.WorldMap is { CanSetSail: true };
}
