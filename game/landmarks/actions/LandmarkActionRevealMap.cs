/*
 * Offers the lookout of a landmark as a single toggle that needs no item. Toggling activates or
 * deactivates the action, and with that it starts or stops listening for RegionScouted; the first
 * such event completes it. The lookouts become interactable at each spawn, and an action restored
 * as active takes up listening again.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Sends a drifter up a landmark's lookout, to chart the regions around.</summary>
public sealed class LandmarkActionRevealMap : LandmarkAction, ILandmarkActionToggleable
{
    public override GameEventType InteractableEventType => GameEventType.LandmarkActionRevealMapInteractable;

    public string Label => Title.Text;
    public bool Unlocked => true;
    public bool IsInteractable => ReturnIsInteractable();
    /// <summary>
    /// Read from the state, so there is no separate tick that could disagree with it.
    /// </summary>
    public bool IsToggled => State == ILandmarkActionStates.Active;

    public override void OnLandmarkSpawned(LandmarkActionPersistentData? record)
    {
        base.OnLandmarkSpawned(record);
        foreach (var lookout in Landmark.GetAllInChildren<LandmarkLookout>()) lookout.IsInteractable = true;
    }

    public override void RestoreReferences(LandmarkActionPersistentData record)
    {
        base.RestoreReferences(record);
        // Restoring sets no listener by itself, and without one the scouting would go unnoticed.
        if (State == ILandmarkActionStates.Active) OnActivated();
    }

    public void Toggle()
    {
        if (IsToggled) Deactivate();
        else Activate();
    }

    /// <summary>
    /// Ends at once, since Unlocked is true from the start and there is no price.
    /// </summary>
    public IEnumerator Unlock()
    {
        yield break;
    }

    public bool TryReturnRequiredItemAndCost([NotNullWhen(true)] out ItemProperties? item, out int cost)
    {
        (item, cost) = (null, 0);
        return false;
    }

    public override void InitializeUI(LandmarkPanel panel) =>
        panel.ReturnLandmarkActionUI<LandmarkActionScoutUI>().Initialize(this);

    protected override void OnActivated() => GameEventDispatcher.AddListener(GameEventType.RegionScouted, OnRegionScouted);

    protected override void OnDeactivated() => StopListening();

    protected override void OnCompleted() => StopListening();

    void StopListening() => GameEventDispatcher.RemoveListener(GameEventType.RegionScouted, OnRegionScouted);

    /// <summary>
    /// The event carries nothing that is needed here: hearing it while active is enough.
    /// </summary>
    void OnRegionScouted(GameEvent? gameEvent) => SetState(ILandmarkActionStates.Completed);
}
