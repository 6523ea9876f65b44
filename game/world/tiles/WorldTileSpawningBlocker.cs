namespace WrackleGame;

/// <summary>
/// Keeps the places of a quest's objective within reach: their tiles stay in the row, and the row ends one tile beyond them.
/// </summary>
public sealed class WorldTileSpawningBlocker
{
    [Authored] bool _enabled;

    /// <summary>So far east of a place the objective speaks up.</summary>
    [Authored] float _dialogueTriggerThrehsold = 2000;

    readonly List<ISpawner> _blockingSpawners = [];
    bool _triggered;

    public WorldTileSpawningBlocker() { }

    public WorldTileSpawningBlocker(WorldTileSpawningBlocker other) =>
        (_enabled, _dialogueTriggerThrehsold) = (other._enabled, other._dialogueTriggerThrehsold);

    public bool Enabled { get => _enabled; init => _enabled = value; }

    public QuestObjectiveBase? QuestObjective { get; set; }

    public void AddBlockingSpawner(ISpawner spawner)
    {
        if (!_enabled) return;
        Enable();
        _blockingSpawners.AddUnique(spawner);
    }

    public void Enable() => WorldManager.SpawningBlockers.AddUnique(this);

    public void Disable()
    {
        _blockingSpawners.Clear();
        WorldManager.SpawningBlockers.Remove(this);
    }

    public void LateUpdate()
    {
        if (QuestObjective is null or { Quest.Objectives: null } || QuestObjective.IsCompleted())
        {
            Disable();
            return;
        }
        if (!WorldManager.TryReturnWorld(out var world)) return;
        var townX = world.ShownTownheartPosition.X;
        var wasTriggered = _triggered;
        // While its own talk still shows the way there, nobody needs to be told.
        _triggered = _blockingSpawners.Exists(spawner => townX - spawner.WorldPosition.X > _dialogueTriggerThrehsold)
            && (wasTriggered || !QuestObjective.HasActiveDialogue());
        if (_triggered && !wasTriggered) QuestObjective.TriggerDialogue(DialogueTriggerType.OnSpawnerOutOfRange);
    }

    public bool BlocksRadioMessages() => _blockingSpawners.Count > 0;

    public bool BlocksSpawning(WorldTile lastWorldTile) =>
        _blockingSpawners.Exists(spawner => spawner.WorldTile?.Index < lastWorldTile.Index);

    public bool BlocksPruning(WorldTile worldTileToPrune)
    {
        var blocks = _blockingSpawners.Exists(spawner => spawner.WorldTile == worldTileToPrune);
        if (blocks) Log.Info($"Tile pruning blocked by '{QuestObjective}'");
        return blocks;
    }
}
