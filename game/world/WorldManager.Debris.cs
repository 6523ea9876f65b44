namespace WrackleGame;

/// <summary>The debris of the world.</summary>
public sealed partial class WorldManager
{
    public WrackleBehaviour? SpawnAndThrowWrackle(ThrowProperties throwProperties)
    {
        WracklePool.Instance.Aquire(
            out var wrackle, throwProperties.WrackleProperties, throwProperties.StartPosition, !throwProperties.VisualsOnly);
        if (wrackle.Exists()) wrackle.Throw(throwProperties);
        else throwProperties.Dispose();
        return wrackle;
    }
}
