/*
 * Waits for rescues of a named actor, of any actors of a type, or of whoever is at a landmark.
 * Initialize reads who is wanted and listens, while SetActive finds the landmark and sets up its
 * bearing. OnActorRescued filters with Counts, records the actor and asks IsCompleted, which
 * judges by number, by name or by the state of the landmark's rescue action.
 */
namespace WrackleGame;

/// <summary>
/// Bring somebody aboard: a certain drifter, whoever waits at the quest's landmark, or so many drifters or gulls.
/// </summary>
public sealed class RescueObjective : QuestObjectiveBase
{
    public enum RescueType { QuestGiver = 0, ReferenceProfile = 1, Any = 2, LandmarkVariable = 3 }

    [Serializable]
    public new sealed class PersistentData(RescueObjective objective) : QuestObjectiveBase.PersistentData(objective)
    {
        /// <summary>
        /// Copied when the data object is made, so later rescues don't change a snapshot already
        /// taken.
        /// </summary>
        readonly int _rescuedCount = objective._rescuedCount;

        public override bool TryRestore(IQuestObjective objective)
        {
            if (objective is not RescueObjective restored || !base.TryRestore(objective)) return false;
            // Only the number is restored, not the list of actors. A named actor rescued before
            // the save is recognised by being in town instead.
            restored._rescuedCount = _rescuedCount;
            return true;
        }
    }

    [Authored] RescueType _rescueType;
    [Authored] ActorType _actorType;
    [Authored] AgentProfile? _specificActorToRescue;
    [Authored] int _requiredCount = 1;
    [Authored] ComparisonType _comparisonType = ComparisonType.EqualOrGreaterThan;
    [Authored] int _rescueLandmarkVariable;
    [Authored] SpawnerObjectiveBearing _bearing = new();

    /// <summary>Since the quest's start or the last load.</summary>
    readonly List<ActorDescriptor> _rescuedActors = [];

    /// <summary>
    /// Kept apart from the list's length, since the two differ after a load: with 2 restored and 1
    /// rescued since, this is 3 and the list holds 1.
    /// </summary>
    int _rescuedCount;
    LandmarkSpawner? _rescueLandmark;
    AgentDescriptor? _rescuableDescriptor;

    public RescueObjective() => _supportedDialogueTriggers.AddRange(
    [
        .. LandmarkTalks.Moments, DialogueTriggerType.OnAgentSelected, DialogueTriggerType.OnAgentFromPlayerCommunitySelected,
        DialogueTriggerType.OnOutsiderAgentSelected,
    ]);

    protected override SpawnerObjectiveBearing Bearing => _bearing;

    /// <summary>None when it asks for nobody in particular.</summary>
    AgentDescriptor? Wanted => _rescueType switch
    {
        RescueType.QuestGiver => Quest?.QuestGiver,
        RescueType.ReferenceProfile => _specificActorToRescue?.GetDescriptor(),
        RescueType.LandmarkVariable => _rescuableDescriptor,
        _ => null,
    };

    /// <summary>
    /// Completed actions are included so that IsCompleted can still read from them that everybody
    /// has been fetched.
    /// </summary>
    LandmarkActionRescue? Rescue => _rescueLandmark?.LandmarkBehaviour is ActionsBehaviour landmark
        && landmark.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: true) ? rescue : null;

    /// <summary>
    /// Without a known rescue action the comparison with true fails on null, so the player is still
    /// needed.
    /// </summary>
    public override bool NeedsPlayer => !IsCompleted() && Rescue?.Rescueables.Exists(one => one.IsAttendedTo) != true;

    string TargetName => _rescueType == RescueType.Any ? "Any" : Wanted?.Name ?? "NULL";

    public override bool IsCompleted()
    {
        if (base.IsCompleted()) return true;
        if (_rescueType == RescueType.Any) return _rescuedCount.Compare(_comparisonType, _requiredCount);
        // Either proof is enough: the rescue was seen, or the wanted actor is in town already, as
        // after a load.
        if (Wanted is { } wanted) return _rescuedActors.Contains(wanted) || IsInTown(wanted);
        // Reached when nobody is named, as with a landmark whose variable holds no descriptor.
        // Then everybody there has to be fetched.
        return Rescue is { IsEverybodyFetched: true };
    }

    public override void Initialize()
    {
        // Who it is can be known before the place is: texts name them, and somebody who is aboard is never placed again.
        if (_rescueType == RescueType.LandmarkVariable)
            _rescuableDescriptor = Quest?.GetVariableValue<AgentDescriptor>(this, _rescueLandmarkVariable);
        if (!InitializeIsCompleted()) Listen(GameEventType.ActorRescue, OnActorRescued);
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        _bearing.Uninitialize();
    }

    public override void SetActive(bool active)
    {
        // Only an unfinished landmark rescue that is being shown needs a bearing. All other cases
        // switch it off and still tell the base class.
        if (!active || _rescueType != RescueType.LandmarkVariable || IsCompleted())
        {
            _bearing.SetActive(false);
            base.SetActive(active);
            return;
        }
        _rescueLandmark = Quest?.GetVariableValue<LandmarkSpawner>(this, _rescueLandmarkVariable);
        if (_rescueLandmark is null)
        {
            // Returns before the base class is told, so the objective is not made active without
            // its landmark.
            OnLandmarkMissing();
            return;
        }
        // The bearing has to know its landmark before it is switched on.
        _bearing.Initialize(this, _rescueLandmark);
        _bearing.SetActive(true);
        base.SetActive(true);
        AddBlockingSpawner(_rescueLandmark);
    }

    public override IQuestObjective.IPersistentData GetPersistentData() => new PersistentData(this);

    public override string GetNonLocalizedDescription() => _rescueType is RescueType.QuestGiver or RescueType.ReferenceProfile
        ? $"Rescue {TargetName}"
        : $"Rescue drifters ({_comparisonType} {_requiredCount})";

    public override bool TryGetProgressValues(out int currentValue, out int goalValue)
    {
        (currentValue, goalValue) = (_rescuedCount, _requiredCount);
        // Progress is shown only where a number climbs to a goal above 1; a named rescue or
        // another comparison has no such number.
        return _rescueType == RescueType.Any && _requiredCount > 1 && _comparisonType == ComparisonType.EqualOrGreaterThan;
    }

    public override string? GetParameterValue(string name) => name switch
    {
        "AGENT" or "DRIFTER" => TargetName,
        "LANDMARK" => _rescueLandmark?.Name ?? "NULL",
        _ => base.GetParameterValue(name),
    };

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType)
    {
        if (target is Agent drifter) return IsInContext(drifter.Descriptor, dialogueTriggerType);
        // Here completed actions are left out, as the talk is about those who still wait.
        return LandmarkTalks.LandmarkOf(target, dialogueTriggerType) is ActionsBehaviour landmark
            && landmark.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: false)
            && rescue.Rescueables.Exists(waiting => Counts(waiting.Descriptor));
    }

    bool IsInContext(AgentDescriptor drifter, DialogueTriggerType moment)
    {
        var isAny = _rescueType == RescueType.Any;
        // For Any, a stranger is whoever is not in town, whatever their actor type. For the other
        // types both tests ask for the wanted drifter, so that drifter fits all three moments.
        var isStranger = isAny ? !IsInTown(drifter) : drifter == Wanted;
        var wasRescued = isAny ? _rescuedActors.Contains(drifter) : drifter == Wanted;
        return moment switch
        {
            DialogueTriggerType.OnAgentSelected => isStranger || wasRescued,
            DialogueTriggerType.OnAgentFromPlayerCommunitySelected => wasRescued,
            DialogueTriggerType.OnOutsiderAgentSelected => isStranger,
            _ => false,
        };
    }

    bool Counts(ActorDescriptor actor) => _rescueType switch
    {
        RescueType.Any => actor.ActorType == _actorType,
        RescueType.LandmarkVariable when _rescuableDescriptor is null => true,
        _ => actor == Wanted,
    };

    static bool IsInTown(ActorDescriptor actor) => Community.PlayerCommunity?.HasActor(actor) ?? false;

    void OnActorRescued(GameEvent? gameEvent)
    {
        // An actor rescued twice counts once, because the list is checked before the number goes
        // up.
        if (gameEvent is not ActorEvent { ActorDescriptor: var actor } || !Counts(actor) || _rescuedActors.Contains(actor))
            return;
        _rescuedActors.Add(actor);
        _rescuedCount++;
        if (IsCompleted()) SetCompleted(true, true);
        else ReportProgress();
    }

    void OnLandmarkMissing()
    {
        var problem = $"RescueObjective with RescueType.LandmarkVariable for quest '{Quest?.Properties}'.";
        Log.Info(IsOptional ? $"Unable to initialize optional {problem}" : $"Unable to initialize {problem} The quest failed!");
        // An optional objective is just logged and left inactive, while a required one takes the
        // whole quest down with it.
        if (!IsOptional) Quest?.SetFailed();
    }
}
