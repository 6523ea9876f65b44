namespace WrackleGame;

/// <summary>A landmark of a kind: the nearest there is, a newly placed one, or the one on a certain tile.</summary>
public sealed class LandmarkVariable : QuestLandmarkVariableBase
{
    public enum Mode { FindOrPick = 0, FindOnWorldTile = 1 }

    [Authored] LandmarkBehaviourProviderReference _landmark;
    [Authored] Mode _mode;
    [Authored] bool _tryToFindLandmark = true;
    [Authored] ILandmarkPickerSettings _spawnSettings = new LandmarkPicker.Settings();
    [Authored] int _worldTileVariable;

    public override void SetOwningQuest(Quest quest)
    {
        base.SetOwningQuest(quest);
        _spawnSettings.SetOwningQuest(quest);
    }

    public override bool ConditionsAreMet(QuestProperties questProperties) => _spawnSettings.CanSpawn();

    /// <summary>The nearest was as good as any; one that was placed for the quest is the only one.</summary>
    public override bool IsServedBy(LandmarkBehaviour? kind) =>
        _mode == Mode.FindOrPick && _tryToFindLandmark && _landmark.ReturnIsLandmarkBehaviour(kind);

    protected override LandmarkSpawner? GetLandmarkSpawner()
    {
        var spawner = _mode == Mode.FindOnWorldTile ? FindOnWorldTile() : FindOrPick();
        if (spawner is null) Log.Error($"Unable to initialize Landmark variable '{Name}'");
        return spawner;
    }

    LandmarkSpawner? FindOnWorldTile() => OwningQuest?.GetVariableValue<WorldTile>(_worldTileVariable)?.Landmarks
        .FirstOrDefault(spawner => _landmark.ReturnIsLandmarkBehaviour(spawner.LandmarkBehaviour));

    LandmarkSpawner? FindOrPick()
    {
        if (_tryToFindLandmark && WorldManager.TryReturnWorld(out var world)
            && world.GetNearestLandmarkOfType(_landmark) is { } near)
            return near;
        return _spawnSettings.Spawn(out var placed, _landmark) ? placed : null;
    }
}
