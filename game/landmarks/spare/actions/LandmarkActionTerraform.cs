/*
 * Takes its weather from the terraformer found among the children of the landmark's prefab, or
 * from whoever calls SetWeather.
 */
namespace WrackleGame;

/// <summary>Carries the weather that a landmark brings.</summary>
public sealed class LandmarkActionTerraform : LandmarkAction
{
    public Weather? Weather { get; private set; }

    public override GameEventType InteractableEventType => GameEventType.LandmarkInteractable;

    public override void Initialize(LandmarkBehaviour landmarkBehaviour)
    {
        base.Initialize(landmarkBehaviour);
        // Without a terraformer the weather stays as it was; with one, a value set earlier is
        // overwritten.
        if (landmarkBehaviour.LandmarkPrefab.GetInChildren<LandmarkTerraformer>() is { } mast) Weather = mast.Weather;
    }

    public void SetWeather(Weather weather) => Weather = weather;

    public override void InitializeUI(LandmarkPanel panel) =>
        Log.Error("The landmark panel has no block for the weather.", panel);
}
