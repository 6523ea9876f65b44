/*
 * Manages the sleeping places of a building and the stage it is in. Initialize puts the slots at
 * the model's anchors and registers with the community, and Remove undoes the registration.
 * AddAgent and RemoveAgent attach and detach sleepers, while RejuvenateCoroutine times one
 * drifter's rest; the stage is set from outside through SetCurrentStage and StopWaiting.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>The beds of a building, where drifters lie down and recover.</summary>
public sealed class Rejuvenator : BuildableExtendableBase, IChecked
{
    public enum Stage { Idle = 0, Rejuvenating = 1, WaitingToStart = 2 }

    const string BedAnchor = "sleep";

    [Authored] RejuvenatorProperties _properties = null!;
    [Authored] AttachableSlots _slots = new();

    public RejuvenatorProperties Properties => _properties;
    public Stage CurrentStage { get; private set; }

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        _slots.PlaceAtAnchors(BedAnchor);
        buildable.Community.AddRejuvenator(this);
    }

    public override void Shutdown() => Active = false;

    public override void Remove()
    {
        // Rests aimed at this building are stopped before it leaves the community's list, or
        // drifters would go on resting at something that is gone.
        foreach (var agent in Buildable.Community.Agents)
            if (agent.Vitals.Rest.Project is { } rest && rest.Target == SceneObject) rest.Stop(ProjectFlags.BuildableRemoved);
        Buildable.Community.RemoveRejuvenator(this);
    }

    public override bool CanBeSalvaged() => CurrentStage == Stage.Idle;

    public bool RejuvenatesVital(VitalType vital) => _properties.Vital == vital;

    public void SetCurrentStage(Stage stage)
    {
        if (stage == CurrentStage) return;
        CurrentStage = stage;
        // Waiting leaves the display of work as it was; only the other two stages switch it.
        if (stage != Stage.WaitingToStart) Buildable.ShowWork(stage != Stage.Idle);
    }

    /// <summary>A sleeper who was expected isn't coming; waiting on would keep the building from being taken down.</summary>
    public void StopWaiting()
    {
        // Others may still be lying here, in which case the building goes back to rejuvenating
        // instead of idle.
        if (CurrentStage == Stage.WaitingToStart) SetCurrentStage(_slots.IsEmpty() ? Stage.Idle : Stage.Rejuvenating);
    }

    public void AddAgent(Agent agent)
    {
        agent.Navigator.StopIdling();
        _slots.Attach(agent.Transform);
    }

    public void RemoveAgent(Agent agent, Transform? newParent)
    {
        // Does nothing for a drifter who isn't lying here.
        if (_slots.IsAttached(agent.Transform)) _slots.Detach(agent.Transform, newParent);
    }

    public IEnumerator RejuvenateCoroutine(Agent agent)
    {
        // Rest ends only when the minimum time has passed and the resting time of day is over. One
        // who lies down early stays until that period ends; one who comes after it stays just for
        // the minimum.
        for (var time = 0f; time <= _properties.MinimumTime || IsTimeToRest(); time += TimeManager.GetDeltaTime())
            yield return null;
        if (!Buildable.TryReturnBuildableExtendable<ModuleManager>(out var modules)) yield break;
        // Pollution falls once, at the end of a full rest, by the value of each active module; a
        // rest broken off earlier gives none of it.
        foreach (var (module, _) in _properties.ModuleRejuvenators)
            if (modules.IsActiveModule(module)) agent.Vitals.Pollution.Decrease(module.ModifierValue);
    }

    public IEnumerable<string> FindFaults()
    {
        // Takes the larger of the slots already there and the anchors in the model, since anchors
        // only become slots in Initialize.
        var beds = Math.Max(_slots.Count, _slots.Parent.OrNull()?.SceneObject.Get<ModelView>()?.Anchors(BedAnchor).Count() ?? 0);
        if (Get<House>() is { } house && beds < house.Properties.Capacity)
            yield return $"{house.Properties.Capacity} may live here, but there are {beds} places to sleep";
    }

    /// <summary>
    /// Without a current day the left side is null, so it isn't time to rest and only the minimum
    /// time counts.
    /// </summary>
    bool IsTimeToRest() => GameManager.TimeManager?.CurrentDay?.DayTime == _properties.Time;
}
