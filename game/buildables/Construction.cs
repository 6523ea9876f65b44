namespace WrackleGame;

/// <summary>A floating part of the town. The first one carries the town's heart.</summary>
public class Construction : SceneBehaviour
{
    static readonly PerScene<Construction?> Heart = new(() => null);

    [OnlyAlive] public static Construction? Townheart => Heart.Value.OrNull();

    /// <summary>Before there is a town, the middle of the world.</summary>
    public static Vector3 TownheartPosition => Townheart?.Transform.Position ?? Vector3.Zero;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!Townheart.Exists()) Heart.Value = this;
    }
}
