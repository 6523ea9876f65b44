namespace WrackleGame;

public sealed class WorldMapCancel : CancelTriggerBase
{
    public override bool TryCancel() => HasActiveInput() && WorldMapManager.WorldMap?.Close() == true;
}
