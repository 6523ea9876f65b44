namespace WrackleGame;

/// <summary>Can be pressed while the planned course can be sailed.</summary>
public sealed class MovementEventButton : EventButton
{
    protected override bool ReturnCanInteract(GameEvent? gameEvent) => gameEvent is MapEvent { State: MapPath.State.Ok };
}
