namespace WrackleGame;

/// <summary>Queues a tile in the running scenario.</summary>
public sealed class TriggerableWorldTile : ScenarioTriggerableBase
{
    [Authored] TileGeneratorBase _tile = null!;

    /// <summary>It comes so many places after the row's last tile, and no sooner than at the minimum.</summary>
    [Authored] int _indexOffset, _minimumIndex;

    protected override object Subject => _tile;

    protected override bool Trigger(AgentDescriptor? actor)
    {
        StoryManager.QueueWorldTile(_tile, _indexOffset, _minimumIndex);
        Log.Info($"WorldTile '{_tile}' was queued with index offset {_indexOffset}");
        return true;
    }
}
