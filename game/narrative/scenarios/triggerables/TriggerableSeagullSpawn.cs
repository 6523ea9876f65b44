/*
 * Spawns a landmark for a seagull rescue and acts as the behaviour provider for its own spawn.
 * Trigger passes this object to the picker settings, and the ReturnLandmarkBehaviour overloads
 * choose a behaviour from the authored table by region type or by the region at a position. The
 * spawned landmark must offer an open rescue action, which is then set to a seagull before the
 * bearing is switched on.
 */
using System.Numerics;

namespace WrackleGame;

/// <summary>Puts a gull's resting place into the sea ahead; which one depends on the region that the picker finds.</summary>
public sealed class TriggerableSeagullSpawn : ScenarioTriggerableBase, ILandmarkBehaviourProvider
{
    public struct RegionLandmarkBehaviourProvider
    {
        /// <summary>"Any" serves every region.</summary>
        [Authored] public WorldRegionType Region;

        [Authored] public LandmarkBehaviourProviderReference LandmarkBehaviourProvider;
    }

    [Authored] RegionLandmarkBehaviourProvider[] _landmarkBehaviourProviders = [];
    [Authored] ILandmarkPickerSettings _landmarkPickerSettings = LandmarkPicker.Settings.ForCastaways();

    public string Name => "Seagull Spawner";

    public float Radius => 0;

    /// <summary>
    /// The first match wins, so the order of the table matters: with Any at index 0, a later entry
    /// for the region itself is never reached.
    /// </summary>
    public LandmarkBehaviour? ReturnLandmarkBehaviour(WorldRegionType regionType) =>
        Array.Find(_landmarkBehaviourProviders, entry => entry.Region == regionType || entry.Region == WorldRegionType.Any)
            .LandmarkBehaviourProvider.ReturnLandmarkBehaviour(regionType);

    /// <summary>
    /// A position outside every region yields null, without a look at the table.
    /// </summary>
    public LandmarkBehaviour? ReturnLandmarkBehaviour(Vector3 worldPosition) =>
        WorldManager.TryReturnRegionContainingWorldPosition(out var region, worldPosition)
            ? ReturnLandmarkBehaviour(region.Type)
            : null;

    public bool ReturnIsInteractable() => false;

    /// <summary>
    /// Declares the rescue action before any behaviour is chosen; the type must be exactly this
    /// one, so a base or derived action type gives false.
    /// </summary>
    public bool ReturnHasLandmarkActionReference<T>() where T : LandmarkAction => typeof(T) == typeof(LandmarkActionRescue);

    public bool ReturnIsLandmarkBehaviour(LandmarkBehaviour? behaviour) => false;

    protected override bool Trigger(AgentDescriptor? actor)
    {
        // Completed rescues are left out, so the action set below is one that can still be done.
        if (!_landmarkPickerSettings.Spawn(out var spawner, this) || spawner.LandmarkBehaviour is not ActionsBehaviour rock
            || !rock.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: false)) return false;
        rescue.SetLandmarkRescueableActorType(ActorType.Seagull);
        spawner.SetBearingActive(true);
        Log.Info("A seagull was spawned!");
        return true;
    }
}
