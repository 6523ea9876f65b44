namespace WrackleGame;

/// <summary>The spot where a drifter steps onto a landmark's ground.</summary>
public sealed class VessaNavMeshTarget : Target
{
    public override void AttachNavigator(Navigator navigator)
    {
        navigator.AttachToTarget(this);
        navigator.UpdateTerrain(Navigator.TerrainType.VessaNavMesh);
    }
}
