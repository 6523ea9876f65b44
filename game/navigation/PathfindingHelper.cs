namespace WrackleGame;

public static class PathfindingHelper
{
    const float GroundReach = 3;

    /// <summary>How far it is to walk over a landmark's ground; 0 where either end has none near it.</summary>
    public static float ReturnVessaNavMeshPathDistance(Target from, Target to)
    {
        if (!WalkableMesh.TryFindGround(from.Position, GroundReach, out var start, out var mesh)) return 0;
        return mesh!.TryFindGround(to.Position, GroundReach, out var end) ? mesh.FindPath(start, end).Length : 0;
    }
}
