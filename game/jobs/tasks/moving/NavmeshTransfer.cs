using System.Collections;

namespace WrackleGame;

/// <summary>Climbs out of the water onto a landmark, or back into it.</summary>
public sealed class NavmeshTransfer : TaskBase
{
    public override TaskType Type => TaskType.Transition;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (ReturnTargetMooringPoint().OrNull() is not { } landing) yield break;
        var navigator = agent.ReturnNavigator(true);
        if (navigator.Terrain == Navigator.TerrainType.VessaNavMesh) yield return MoveToWater(landing);
        else landing.EmbarkTarget.AttachNavigator(navigator);
        yield return null;
    }
}
