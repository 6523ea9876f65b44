namespace WrackleGame;

/// <summary>Can be pressed while the planned course can be sailed, and nobody has the player's ear.</summary>
public sealed class MovementEventButton : EventButton
{
    protected override bool ReturnCanInteract(GameEvent? gameEvent) =>
        gameEvent is MapEvent { State: MapPath.State.Ok } && WorldMapManager.WorldMap is not { IsTownMovementBlocked: true };
}
