using static WrackleGame.Navigator;

namespace WrackleGame;

/// <summary>A kind of moment in a drifter's clips that tasks wait for, such as the one at which an item changes hands.</summary>
public sealed class DrifterRigEventType : Asset, ICrossChecked
{
    static readonly TerrainType[] Floors = [TerrainType.Construction, TerrainType.WaterSurface, TerrainType.Vessel];

    public void Dispatch(AnimationTools animationTools) => animationTools.DrifterRigTypeEvent.Raise(this);

    /// <summary>
    /// A job waits for this moment in whichever activity an inventory asks for, wherever the drifter is. A clip without it would
    /// leave the drifter standing.
    /// </summary>
    public IEnumerable<string> FindFaults(IReadOnlyList<Asset> assets)
    {
        var job = assets.OfType<ProjectProperties>().FirstOrDefault(job => job.TaskQueue.Any(task => task.AwaitedMarker == this));
        if (job is null) return [];
        var activities = InTemplates<Inventory>(assets).SelectMany(inventory => new[] { inventory.Pickup, inventory.Dropoff });
        var tables = InTemplates<MeshAnimator>(assets).Select(figure => figure.Animator.Table)
            .OfType<AnimatorTable>().ToHashSet();
        return
            from activity in activities.Distinct()
            from table in tables
            from floor in Floors
            let state = table.Choose(new Dictionary<string, float>
            {
                [AnimatorHelper.AGENT_PARAMETER_Activity] = (int)activity,
                [AnimatorHelper.AGENT_PARAMETER_Floor] = (int)floor,
            })
            where state?.Clip?.Markers.Any(marker => marker.Asset == this) != true
            select $"the job '{job}' waits for '{this}', which the state '{state?.Name}' lacks ({activity} on {floor})";
    }

    static IEnumerable<T> InTemplates<T>(IReadOnlyList<Asset> assets) where T : Component => assets.OfType<Template>()
        .SelectMany(template => template.Roots).SelectMany(root => root.GetAllInChildren<T>(includeInactive: true));
}
