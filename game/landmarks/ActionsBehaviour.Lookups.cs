using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// All actions as one, and single ones by their kind.
public sealed partial class ActionsBehaviour
{
    public bool UseBoat
    {
        get => Actions.TrueForAll(action => action.UseBoat);
        set
        {
            foreach (var action in Actions) action.UseBoat = value;
        }
    }

    public int AssignmentLimitMinimum =>
        Actions.Select(action => action.AssignmentLimitMinimum).DefaultIfEmpty(int.MaxValue).Min();
    public int AssignmentLimitMaximum => Actions.Select(action => action.AssignmentLimitMaximum).DefaultIfEmpty().Max();
    public int AssignmentLimit => Actions.Select(action => action.AssignmentLimit).DefaultIfEmpty().Max();

    public void SetAssignmentLimit(int limit) => Actions.ForEach(action => action.SetAssignmentLimit(limit));

    public void Activate() => Actions.ForEach(action => action.Activate());

    public void Deactivate() => Actions.ForEach(action => action.Deactivate());

    public override bool ReturnIsInteractable() =>
        Actions.Count > 0 && Actions.TrueForAll(action => action.ReturnIsInteractable());

    public bool ReturnHasInactiveActions() =>
        Prefab is null || Actions.Exists(action => action.State == ILandmarkActionStates.Inactive);

    public override bool ReturnIsActive() =>
        Prefab is not null && Actions.TrueForAll(action => action.State == ILandmarkActionStates.Active);

    public override bool ReturnIsCompleted() => Actions.Count > 0 && Actions.TrueForAll(action => action.IsCompleted);

    /// <summary>There is something to do, and the player wants none of it yet.</summary>
    public bool AwaitsOrder =>
        !Actions.Exists(action => action.State == ILandmarkActionStates.Active)
        && Actions.Exists(action => action.State == ILandmarkActionStates.Inactive && action.ReturnProgress() < 1);

    /// <summary>Says what the town lacks for the rest, once all else is done; empty if it lacks nothing.</summary>
    public string RestTakes
    {
        get
        {
            if (Actions.Exists(static action => action.ReturnProgress() < 1)) return "";
            var rest = Actions.OfType<LandmarkActionSalvage>().SelectMany(static action => action.KindsBeyondMeans).ToList();
            if (rest.Count == 0) return "";
            var means = string.Join(", ", rest.Select(static kind => kind.LackingMeans));
            return string.Join(". ", rest.Select(static kind => kind.LackingResearch).Where(static research => research != "")
                .Prepend(Texts.Get("Landmark_RestTakes").Replace("%MEANS%", means, StringComparison.Ordinal)));
        }
    }

    /// <summary>Nobody is left of those whom its sign and its texts told of. What they owned may still lie there.</summary>
    public bool IsDeserted => !_desertedDescription.IsEmpty && !ReturnHasAction<LandmarkActionRescue>();

    public TermRef PresentDescription => IsDeserted ? _desertedDescription : Description;

    public LandmarkFeatureProperties? PresentFeature => LandmarkSettings.Instance.ReturnLandmarkFeatureProperty(
        IsDeserted ? LandmarkFeature.AbandonedTown : PrimaryLandmarkFeature);

    public override float ReturnProgress() => Actions.Sum(action => action.ReturnProgress() / Actions.Count);

    public override Sprite? ReturnBearingIcon() =>
        Actions.Select(action => action.ReturnBearingIcon()).FirstOrDefault(icon => icon is not null) ?? base.ReturnBearingIcon();

    /// <summary>The first of exactly this class.</summary>
    public bool TryReturnAction([NotNullWhen(true)] out LandmarkAction? action, System.Type actionType, bool includeCompleted) =>
        (action = Actions.Find(other => other.GetType() == actionType && (includeCompleted || !other.IsCompleted))) is not null;

    public bool TryReturnAction<T>([NotNullWhen(true)] out T? action, bool includeCompleted) where T : LandmarkAction =>
        (action = TryReturnAction(out var found, typeof(T), includeCompleted) ? (T)found : null) is not null;

    public bool ReturnHasAction<T>() where T : LandmarkAction => Actions.Exists(action => action is T && !action.IsCompleted);

    /// <summary>What this kind of landmark offers: a definition can be asked too.</summary>
    public override bool ReturnHasLandmarkActionReference<T>() => Array.Exists(_actions, definition => definition is T);

    public bool ReturnHasLandmarkAction(LandmarkAction action) =>
        TryReturnAction(out _, action.GetType(), includeCompleted: false);

    public bool ReturnHasLandmarkAction(GameEventType actionType) =>
        Actions.Exists(action => action.InteractableEventType == actionType && !action.IsCompleted);

    /// <summary>True when there is such an action, whatever it made of the order.</summary>
    public bool TrySetActionActive(GameEventType actionToActivate, bool active)
    {
        if (Actions.Find(other => other.InteractableEventType == actionToActivate) is not { } action) return false;
        // It isn't the player who chooses the way here.
        if (active && !action.IsWithinReach) action.UseBoat = !action.UseBoat;
        if (active) action.Activate();
        else action.Deactivate();
        return true;
    }
}
