using System.Collections;

namespace WrackleGame;

// The end of the voyage: the view leaves the town for good, and sinks down in front of the last landmark.
public sealed partial class WorldMap
{
    public sealed class LandfallView
    {
        [Authored] public float Duration = 5, FogClearRadius = 1500;
        /// <summary>Degrees below the horizon.</summary>
        [Authored] public float Pitch = 25;
        [Authored] public float FieldOfView = 12;
        /// <summary>Metres in front of the landmark at which the view aims, so that it stands above the talk's box.</summary>
        [Authored] public float Lead = 20;
    }

    [Authored] LandfallView _landfall = new();

    public void ShowLandfall(LandmarkSpawner landmark)
    {
        if (!IsOpen) return;
        StopAllMovement();
        WorldMapFogOfWar.ScoutArea(landmark.WorldPosition.Leveled(), _landfall.FogClearRadius);
        landmark.SetBearingFeatures(BearingFeatures.Disabled);
        _compass.SceneObject.SetActive(false);
        foreach (var zone in _allTerraformers) zone.SceneObject.SetActive(false);
        foreach (var marker in GetAllInChildren<WorldMapLandmarkMarker>()) marker.SceneObject.SetActive(false);
        StartRoutine(ApproachRoutine(landmark));
    }

    IEnumerator ApproachRoutine(LandmarkSpawner landmark)
    {
        var (view, zoom, camera) = (_worldCameraController, _worldCameraController.ZoomController, _worldCameraController.Camera);
        view.Enabled = false;
        zoom.SetIsCinematicLocked(true);
        var swivel = camera.Transform.Parent!;
        var front = Vector3.Transform(Vector3.UnitZ, landmark.Rotation);
        var (from, to) = (view.Transform.Position, landmark.WorldPosition.Leveled() + front * _landfall.Lead);
        var (rotation, facing) = (swivel.Rotation, Angles.LookRotation(-front) * Angles.FromEuler(_landfall.Pitch, 0, 0));
        var (level, fieldOfView) = (zoom.CurrentZoomLevel, camera.FieldOfView);
        for (var progress = 0f; progress < 1;)
        {
            yield return null;
            progress = MathF.Min(1, progress + Clock.UnscaledDelta / _landfall.Duration);
            // The pan is over first: close up, the same speed would smear the sea.
            view.Transform.Position = Vector3.Lerp(from, to, Ease(progress * 1.6f));
            swivel.Rotation = Quaternion.Slerp(rotation, facing, Ease(progress));
            zoom.SetZoom(level * (1 - Ease(progress * 1.2f)), overwriteDesiredZoom: true);
            camera.FieldOfView = Numbers.Lerp(fieldOfView, _landfall.FieldOfView, Ease(progress));
        }

        static float Ease(float share) => (1 - MathF.Cos(share.Clamp01() * MathF.PI)) / 2;
    }
}
