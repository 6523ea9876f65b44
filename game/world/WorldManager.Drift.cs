namespace WrackleGame;

// The world's parent object can be moved past the town along z. The run's figures follow it, and a save puts it back.
public sealed partial class WorldManager
{
    static GameData GameData => GameManager.GameStatsManager.GameData;

    protected override void OnPhysicsStep()
    {
        if (GameManager.Instance is not { InitializeEnvironment: true }) return;
        var distance = WorldParent.Position.Z;
        GameData.CurrentVelocity = MathF.Abs(distance - GameData.DistanceTravelled) / Clock.FixedStep;
        GameData.DistanceTravelled = distance;
    }

    public void SetWorldDistanceTravelled(float distanceTravelled)
    {
        WorldParent.Position = WorldParent.Position with { Z = distanceTravelled };
        GameData.DistanceTravelled = distanceTravelled;
    }
}
