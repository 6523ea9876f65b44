namespace WrackleGame;

/// <summary>The object below which a scene parks what its pools lend.</summary>
public sealed class PrefabPoolManager : Component
{
    protected override void OnCreated() => PrefabPool.InitializeStaticPools(Transform);
}
