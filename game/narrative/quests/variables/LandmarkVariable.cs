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

    /// <summary>What the quest wants from there. One that has none left is emptied, whatever else it holds.</summary>
    [Authored] ItemProperties? _holds;

    public override void SetOwningQuest(Quest quest)
    {
        base.SetOwningQuest(quest);
        _spawnSettings.SetOwningQuest(quest);
    }

    public override bool ConditionsAreMet(QuestProperties questProperties) => _spawnSettings.CanSpawn();

    protected override LandmarkSpawner? FindAnother() =>
        _mode == Mode.FindOrPick && _tryToFindLandmark ? FindOrPick() : null;

    protected override bool IsWorthTheWay(LandmarkSpawner place) =>
        base.IsWorthTheWay(place) && place.LandmarkBehaviour?.ReturnIsCompleted() == false
        && (_holds is null || (place.LandmarkBehaviour is ActionsBehaviour landmark
            && landmark.TryReturnAction<LandmarkActionSalvage>(out var salvage, includeCompleted: false)
            && salvage.MayHold(_holds)));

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
        if (_tryToFindLandmark && WorldManager.TryReturnWorld(out var world) && Nearest(world.AllLandmarks
            .Where(place => _landmark.ReturnIsLandmarkBehaviour(place.LandmarkBehaviour) && IsWorthTheWay(place))) is { } near)
            return near;
        return _spawnSettings.Spawn(out var placed, _landmark) ? placed : null;
    }
}
