/*
 * Carries the state of a landmark's actions into a record and puts it back in stages. Building the
 * behaviour's record takes one record from each action, and PopulateReferences then adds the
 * projects. On the way back, RestoreCompletion serves a landmark that is not in the scene yet, and
 * Restore pairs records with actions once it is. RestoreReferences comes last, because it needs
 * the bond between record and action that Restore makes, and the town's projects.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// An action in its landmark's record.
public abstract partial class LandmarkAction
{
    public virtual LandmarkActionPersistentData ReturnLandmarkActionPersistentData() => new(this);

    /// <summary>After a load, before the landmark is in the scene.</summary>
    public virtual void Restore(LandmarkPersistentData landmarkPersistentData) { }

    /// <summary>The chart and the compass ask what is done there, however far away the landmark lies.</summary>
    public void RestoreCompletion(LandmarkActionPersistentData record)
    {
        // Only completion is taken this early; other states wait for Restore. Setting State
        // directly instead of through SetState raises no event and no notification.
        if (record.State == ILandmarkActionStates.Completed) State = record.State;
    }

    /// <summary>The landmark has just been made from its record.</summary>
    public virtual void Restore(LandmarkActionPersistentData record, LandmarkBehaviour landmarkBehaviour)
    {
        (State, _useBoat) = (record.State, record.UseBoat);
        Initialize(landmarkBehaviour);
        // Has to follow the assignment of State: the base version acts only on Hidden, which
        // becomes Inactive or waits for scouting, and leaves a restored Active or Completed alone.
        OnLandmarkSpawned(record);
    }

    /// <summary>When the town's projects are there again.</summary>
    public virtual void RestoreReferences(LandmarkActionPersistentData record)
    {
        // The saved reference counts only during a load. At any other spawn, an active action
        // without a project looks for it by place below.
        if (PersistenceLifeCycle.State == PersistenceState.Loading && record.Project.TryReturn(out var saved)) Hold(saved);
        if (State != ILandmarkActionStates.Active || HasProject) return;
        if (Community.PlayerCommunity!.Projects.Find(IsAtLandmark) is { } found)
        {
            Hold(found);
            return;
        }
        Log.Error($"The current save has an active landmark action ({record.Id} action with target {_landmarkBehaviour.Name}) "
            + "but no project associated with it. Deactivating the action.");
        // Activate starts only from Inactive, so the player can order the work again.
        State = ILandmarkActionStates.Inactive;
    }

    protected bool IsAtLandmark(Project project) =>
        Landmark.Exists() && project.Target.Exists() && project.Target.Transform.IsChildOf(Landmark.Transform);
}

[Serializable]
public class LandmarkActionPersistentData(LandmarkAction action)
{
    public enum LandmarkActionId { None = 0, Salvage = 1, RevealMap = 2, Rescue = 3, AnimalRescue = 4 }

    public LandmarkActionId Id = ReturnId(action);
    public ILandmarkActionStates State = action.State;
    public PersistentReference<Project>.Reference? Project;
    public bool UseBoat = action.UseBoat;
    /// <summary>0 in records that knew only salvage and rescue.</summary>
    public int Version = 1;

    /// <summary>
    /// Not saved, so a loaded record has none until Restore sets it; until then RestoreReferences
    /// does nothing.
    /// </summary>
    [NonSerialized] LandmarkAction? _action = action;

    public void PopulateReferences()
    {
        if (_action is null) Log.Warning("Unable to PopulateReferences, reference to LandmarkAction is NULL!");
        else Project = _action.Project;
    }

    /// <summary>False when it is the record of another kind of action.</summary>
    public bool Accepts(LandmarkAction action)
    {
        var id = ReturnId(action);
        // A version 0 record has no number for the later kinds, so they ask as None: a RevealMap
        // action (2) becomes 0 and takes a record whose Id is 0.
        if (Version == 0 && id is not (LandmarkActionId.Salvage or LandmarkActionId.Rescue)) id = LandmarkActionId.None;
        if (Version > 0 && Id == LandmarkActionId.AnimalRescue) Id = LandmarkActionId.Rescue;
        return id == Id;
    }

    public void Restore(LandmarkAction action, LandmarkBehaviour landmarkBehaviour)
    {
        _action = action;
        action.Restore(this, landmarkBehaviour);
    }

    public void RestoreReferences() => _action?.RestoreReferences(this);

    /// <summary>
    /// A kind without its own arm gets None and so shares its records with every other such kind.
    /// </summary>
    static LandmarkActionId ReturnId(LandmarkAction action) => action switch
    {
        LandmarkActionSalvage => LandmarkActionId.Salvage,
        LandmarkActionRescue => LandmarkActionId.Rescue,
        LandmarkActionAnimalRescue => LandmarkActionId.AnimalRescue,
        LandmarkActionRevealMap => LandmarkActionId.RevealMap,
        _ => LandmarkActionId.None,
    };
}

[Serializable]
public sealed class LandmarkActionsBehaviourPersistentData(ActionsBehaviour behaviour)
{
    readonly LandmarkActionPersistentData[] _actions =
        [.. behaviour.Actions.Select(action => action.ReturnLandmarkActionPersistentData())];

    public bool TryGetActionPersistentData<T>([NotNullWhen(true)] out T? data) where T : LandmarkActionPersistentData =>
        (data = _actions.OfType<T>().FirstOrDefault()) is not null;

    public void PopulateReferences() => Array.ForEach(_actions, record => record.PopulateReferences());

    /// <summary>After a load, before the landmark is in the scene.</summary>
    public void RestoreCompletion(ActionsBehaviour behaviour)
    {
        foreach (var (action, record) in Pair(behaviour))
            if (record is not null) action.RestoreCompletion(record);
    }

    public void Restore(ActionsBehaviour behaviour)
    {
        foreach (var (action, record) in Pair(behaviour))
        {
            // Without a record the action counts as appearing for the first time.
            if (record is null) action.OnLandmarkSpawned(null);
            else record.Restore(action, behaviour);
        }
    }

    public void RestoreReferences() => Array.ForEach(_actions, record => record.RestoreReferences());

    // Each record goes to one action only, so that two of a kind don't both become the first.
    IEnumerable<(LandmarkAction Action, LandmarkActionPersistentData? Record)> Pair(ActionsBehaviour behaviour)
    {
        // A copy, since _actions must stay whole for later calls.
        List<LandmarkActionPersistentData> untaken = [.. _actions];
        foreach (var action in behaviour.Actions)
        {
            // The first fitting record wins, so order decides among equals: of three salvage
            // actions with two salvage records, the third gets null.
            var record = untaken.Find(candidate => candidate.Accepts(action));
            if (record is not null) untaken.Remove(record);
            yield return (action, record);
        }
    }
}
