namespace WrackleGame;

/// <summary>
/// How the scene's world drifts past the town. Sailing on the chart is another matter and changes neither figure.
/// </summary>
[Serializable]
public sealed class GameData
{
    /// <summary>Metres along z.</summary>
    public float DistanceTravelled;

    /// <summary>Metres a second.</summary>
    public float CurrentVelocity;
}
