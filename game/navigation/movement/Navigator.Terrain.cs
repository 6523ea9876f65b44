using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// What it moves on, and how fast.
public sealed partial class Navigator
{
    public enum TerrainType { WaterSurface, Construction, Vessel, Underwater, Sky, OutOfBounds, VessaNavMesh }

    public sealed class TerrainMovementValues
    {
        [Authored] public TerrainType Type;
        /// <summary>Units a second.</summary>
        [Authored] public float Speed;
        /// <summary>The factor on a step's cost in searches.</summary>
        [Authored] public float Penalty = 1;
    }

    const float UnknownTerrainPenalty = 9999;

    [Authored] TerrainMovementValues[] _terrainMovementValues = [];

    public TerrainType Terrain { get; private set; }

    public static TerrainType ReturnTerrainTypeFromGraphType(Graph.Type graphType) => graphType switch
    {
        Graph.Type.WaterSurface => TerrainType.WaterSurface,
        Graph.Type.Constructions => TerrainType.Construction,
        Graph.Type.VessaNavMesh => TerrainType.VessaNavMesh,
        _ => throw new ArgumentOutOfRangeException(nameof(graphType), graphType, "A terrain belongs to exactly one graph."),
    };

    /// <summary>
    /// Hands over to the mover of that terrain. A path on a landmark's ground is of no use elsewhere, nor the reverse.
    /// </summary>
    public void UpdateTerrain(TerrainType terrain, bool overrideUpdate = false)
    {
        if (terrain == Terrain && !overrideUpdate) return;
        if (terrain == TerrainType.VessaNavMesh && !_vessaNavMeshNavigator.Exists())
            throw new NotSupportedException(
                "Cannot set Navigator.Terrain = VessaNavMesh on Navigator that cannot use the Vessa navmesh.");
        if (terrain == TerrainType.VessaNavMesh || Terrain == TerrainType.VessaNavMesh) ClearPath();
        Terrain = terrain;
        EnableMoverOfTerrain();
        _agent.OrNull()?.UpdateAgentTerrain(terrain);
    }

    public float ReturnSpeed() => ReturnSpeed(Terrain);

    /// <summary>0 on a terrain that it can't move on.</summary>
    public float ReturnSpeed(TerrainType terrain)
    {
        var athletics = _agent.OrNull()?.Attributes?.ReturnAttributeModifier(DrifterAttributes.AttributeType.Athletics) ?? 1;
        return (FindValues(terrain)?.Speed ?? 0) * athletics * (_agent.OrNull()?.Haste ?? 1);
    }

    public float ReturnTerrainPenalty(TerrainType terrain) => FindValues(terrain)?.Penalty ?? UnknownTerrainPenalty;

    /// <summary>Whether it has left the part of the world from which it can find its way.</summary>
    public bool ReturnIsOutOfBounds()
    {
        if (WorldManager.IsInInteractionRadius(Position)) return false;
        if (State is NavigatorState.Calculating or NavigatorState.Transitioning) return false;
        return Terrain switch
        {
            TerrainType.OutOfBounds => true,
            TerrainType.VessaNavMesh => _vessaNavMeshNavigator!.ReturnIsOutOfBounds(),
            _ => GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(Position) is null,
        };
    }

    /// <summary>False when it should stand on a landmark's ground and doesn't.</summary>
    public bool Validate() => Terrain != TerrainType.VessaNavMesh || !_vessaNavMeshNavigator!.ReturnIsOutOfBounds();

    /// <summary>A component of the landmark whose ground it stands on.</summary>
    public bool TryReturnNavMeshOwnerComponent<T>([NotNullWhen(true)] out T? component) where T : class
    {
        var ground = Terrain == TerrainType.VessaNavMesh ? _vessaNavMeshNavigator!.VessaNavMeshAgent.Mesh : null;
        component = ground.OrNull()?.GetInParents<T>();
        return component is not null;
    }

    TerrainMovementValues? FindValues(TerrainType terrain)
    {
        foreach (var values in _terrainMovementValues)
            if (values.Type == terrain) return values;
        return null;
    }

    void EnableMoverOfTerrain()
    {
        var isOnLandmark = Terrain == TerrainType.VessaNavMesh;
        _pathfinderNavigator.Enabled = !isOnLandmark;
        if (_vessaNavMeshNavigator.Exists()) _vessaNavMeshNavigator.Enabled = isOnLandmark;
    }
}
