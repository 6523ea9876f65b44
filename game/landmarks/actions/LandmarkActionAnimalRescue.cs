/*
 * Runs the rescue of the birds on a landmark as one project. When the landmark spawns, the spots
 * that have an actor are gathered and opened to interaction. While the action is active it listens
 * for BirdRescue events; each takes the matching spots off Rescueables, and the one that empties
 * the list finishes the project. Beside that, a routine lets a random waiting spot call out from
 * time to time.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Fetches the animals that something else has put on a landmark's spots.</summary>
public sealed class LandmarkActionAnimalRescue : LandmarkAction
{
    /// <summary>The spots on which one still waits.</summary>
    public List<LandmarkRescueable> Rescueables { get; private set; } = [];

    public override GameEventType InteractableEventType => GameEventType.LandmarkActionAnimalRescueInteractable;

    public override void OnLandmarkSpawned(LandmarkActionPersistentData? record)
    {
        base.OnLandmarkSpawned(record);
        Rescueables = Landmark.GetAllInChildren<LandmarkRescueable>().FindAll(spot => spot.Actor.Exists());
        foreach (var spot in Rescueables) spot.IsInteractable = true;
        // Nothing has attached the listener yet when the action is already active on spawning, so
        // OnActivated is called by hand.
        if (State == ILandmarkActionStates.Active) OnActivated();
        if (!IsCompleted) Landmark.StartRoutine(CallForAttention());
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        StopListening();
        Rescueables = [];
    }

    public override void InitializeUI(LandmarkPanel panel) =>
        panel.ReturnLandmarkActionUI<LandmarkActionRescueUI>().Initialize(this);

    protected override Project? ReturnProject() => ReturnProject(
        UseBoat ? ProjectSettings.Instance.RescueAnimalLandmark : ProjectSettings.Instance.RescueAnimalLandmarkSwimming);

    /// <summary>
    /// Whatever the caller reports, success is decided by the list: the project has succeeded only
    /// when no spot is left.
    /// </summary>
    protected override void OnProjectFinished(Project? project, bool success) =>
        base.OnProjectFinished(project, Rescueables.Count == 0);

    protected override void OnActivated() => GameEventDispatcher.AddListener(GameEventType.BirdRescue, OnBirdRescued);

    protected override void OnDeactivated() => StopListening();

    protected override void OnCompleted() => StopListening();

    void StopListening() => GameEventDispatcher.RemoveListener(GameEventType.BirdRescue, OnBirdRescued);

    void OnBirdRescued(GameEvent? gameEvent)
    {
        // The count of removed spots must be above zero, so a bird from elsewhere can't finish the
        // project, not even when the list is already empty.
        if (gameEvent is BirdEvent rescue && Rescueables.RemoveAll(spot => spot.Bird == rescue.Bird) > 0
            && Rescueables.Count == 0)
            OnProjectFinished(Project, success: true);
    }

    IEnumerator CallForAttention()
    {
        while (true)
        {
            yield return Wait.Seconds(GameSettings.Instance!.AudioSettings.AttentionVoiceInterval.ReturnRandom());
            // Pruned after the wait, since spots may have lost their animals during it. With none
            // left the routine ends, and only the next spawn starts another.
            Rescueables.RemoveAll(spot => !spot.HasValidRescueables);
            if (!Rescueables.TryGetRandom(out var caller) || !caller.Agent.Exists()) yield break;
            caller.CallForAttention();
        }
    }
}
