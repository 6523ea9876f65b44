/*
 * Scouts the current region and spawns castaways or landmarks at the press of a button. SpawnActor
 * and SpawnLandmark both build picker settings from the two distance fields and the region
 * toggles, then ask the picker for a spawner. If it finds one, Reveal makes it visible to the
 * player.
 */
namespace WrackleGame;

/// <summary>Scouts the region, and puts castaways, gulls and landmarks on the way ahead, marked on the compass.</summary>
public sealed class ScoutingDevTools : Component
{
    public readonly record struct RegionToggle([field: Authored] WorldRegionType Type, [field: Authored] Toggle Toggle);

    /// <summary>Without one, the castaway is somebody new.</summary>
    [Authored] AgentProfile? _actorProfile;
    [Authored] LandmarkBehaviourProviderReference _seagullLandmarks, _landmarkToSpawn;
    [Authored] RegionToggle[] _regions = [];
    [Authored] InputField _desiredDistanceXField = null!, _minimumDistanceXField = null!;
    [Authored] Button _scoutButton = null!, _drifterButton = null!, _seagullButton = null!, _landmarkButton = null!;

    protected override void OnCreated()
    {
        _scoutButton.Clicked.Add(ScoutCurrentRegion);
        // The descriptor is requested at each click, not once when the panel is created.
        _drifterButton.Clicked.Add(() => SpawnActor(_actorProfile?.GetDescriptor() ?? AgentDescriptor.CreateInstance()));
        _seagullButton.Clicked.Add(() => SpawnLandmark(_seagullLandmarks));
        _landmarkButton.Clicked.Add(() => SpawnLandmark(_landmarkToSpawn));
    }

    public static void ScoutCurrentRegion()
    {
        // Without a current region nothing happens; otherwise its neighbors are scouted along with
        // it.
        if (WorldManager.TryReturnCurrentRegion(out var region)) region.Scout(null, scoutNeighbors: true);
    }

    public void SpawnActor(ActorDescriptor actorDescriptor)
    {
        if (GetLandmarkPickerSettings() is { } picker && picker.SpawnDrifter(out var spawner, actorDescriptor, null, null))
            Reveal(spawner);
    }

    public void SpawnLandmark(ILandmarkBehaviourProvider provider)
    {
        if (GetLandmarkPickerSettings() is { } picker && picker.Spawn(out var spawner, provider)) Reveal(spawner);
    }

    /// <summary>
    /// Reads the fields and toggles afresh for each spawn. Null means that a distance could not be
    /// read, and the callers then spawn nothing.
    /// </summary>
    LandmarkPicker.Settings? GetLandmarkPickerSettings()
    {
        if (TypedNumbers.TryRead(_desiredDistanceXField.Text, out float desired)
            && TypedNumbers.TryRead(_minimumDistanceXField.Text, out float minimum))
            return LandmarkPicker.Settings.Get(desired, minimum, ReturnRegionArray());
        Log.Error("The scouting distances must be numbers.", this);
        return null;
    }

    /// <summary>
    /// Holds the types whose toggles are on, in authored order; it is empty when all are off.
    /// </summary>
    WorldRegionType[] ReturnRegionArray() => [.. _regions.Where(region => region.Toggle.IsOn).Select(region => region.Type)];

    static void Reveal(LandmarkSpawner spawner)
    {
        spawner.ClearFogOfWar();
        spawner.SetBearingFeatures(BearingFeatures.Compass | BearingFeatures.Marker);
    }
}
