/*
 * Ends a sailing objective once the town is within swimming radius of a debris patch. The base
 * class calls FindTarget when the group is shown or the map opens, and turns to OnTargetMissing if
 * that gives null. The mode decides where the patch comes from: a quest variable, or a search for
 * the nearest one of a type.
 */
namespace WrackleGame;

/// <summary>Sail until a patch of debris is within the swimmers' reach.</summary>
public sealed class MoveTownToPOIObjective : MoveTownToSpawnerObjective<PointOfInterestSpawner>
{
    public enum Mode { POIProperties = 0, POIVariable = 1 }

    [Authored] Mode _mode;

    /// <summary>Left out: any patch.</summary>
    [Authored] PointOfInterestProperties? _poiProperties;

    [Authored] int _poiVariable;
    [Authored] bool _logWarningIfPOINotFound = true;

    public MoveTownToPOIObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnWrackleItemSalvaged);

    protected override float Radius => GameSettings.Instance!.GameplaySettings.SwimmingRadius;

    protected override string TargetName => Target?.Name ?? _poiProperties?.Title.Text ?? "Any";

    public override string? GetParameterValue(string name) => name == "POI" ? TargetName : base.GetParameterValue(name);

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType)
    {
        if (dialogueTriggerType != DialogueTriggerType.OnWrackleItemSalvaged || target is not ItemProperties item) return false;
        // Until a target has been taken there is no patch to ask, so no item counts as belonging
        // here.
        if (_mode == Mode.POIVariable) return Target?.Holds(item) ?? false;
        if (_poiProperties is null) return false;
        using var items = _poiProperties.ReturnItems();
        return items.Contains(item);
    }

    /// <summary>
    /// Passing this objective to the variable ties the two: the quest fails if the patch leaves the
    /// world while the objective is open.
    /// </summary>
    protected override PointOfInterestSpawner? FindTarget(World world) => _mode == Mode.POIVariable
        ? Quest?.GetVariableValue<PointOfInterestSpawner>(this, _poiVariable)
        : world.GetNearestPOIOfType(_poiProperties);

    protected override PointOfInterestSpawner? OnTargetMissing()
    {
        if (_logWarningIfPOINotFound)
            Log.Warning($"No valid poi \"{_poiProperties?.Name ?? "NULL"}\" found for objective MoveTownToPOIObjective! "
                + "Will try again next time WorldMap is opened");
        // Null leaves Target empty, so the base class tries again when the map is opened.
        return null;
    }
}
