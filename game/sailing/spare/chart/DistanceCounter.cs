namespace WrackleGame;

/// <summary>A ship's log: how far the world has drifted past, in nautical miles, and how fast, in knots.</summary>
public sealed class DistanceCounter : SceneBehaviour
{
    const float NauticalMile = 1852;

    [Authored] Label _counterText = null!;

    float _distanceTravelled;

    protected override void OnLateFrame() => UpdateCounter(GameManager.GameStatsManager.GameData);

    void UpdateCounter(GameData voyage)
    {
        var miles = voyage.DistanceTravelled / NauticalMile;
        if (miles.Near(_distanceTravelled)) return;
        _distanceTravelled = miles;
        var knots = voyage.CurrentVelocity / NauticalMile * 3600;
        _counterText.Text = string.Create(Texts.Language.Culture, $"{miles:F3} M ({knots:F1} kn)");
    }
}
