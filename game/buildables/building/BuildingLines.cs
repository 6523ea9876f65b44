namespace WrackleGame;

/// <summary>The string of buoys around a building site. The buoys float, and the ropes follow them.</summary>
public sealed class BuildingLines : Component
{
    /// <summary>What a rope spans at scale 1, and about how far the buoys lie apart.</summary>
    const float RopeLength = 2;

    /// <summary>How far outside the corners they lie; on the outline itself the deck would hide them.</summary>
    const float Clearance = 0.5f;

    readonly List<Transform> _buoys = [];
    readonly List<Transform> _ropes = [];

    public IReadOnlyList<Transform> Ropes => _ropes;

    protected override void OnPhysicsStep() => UpdateBuildingLines();

    /// <summary>None for a kind of building that has no lines.</summary>
    [OnlyAlive]
    public static BuildingLines? Place(Buildable site)
    {
        var (look, rope, buoy) = (site.Properties.BuildBuoy, site.Properties.BuildRope, BuildableSettings.Current.BuildBuoy);
        if (!look.Exists() || !rope.Exists() || !buoy.Exists()) return null;
        var lines = new SceneObject($"{site.Properties.AssetName}BuildingLines").Add<BuildingLines>();
        lines.Transform.SetLocalPose(site.Transform.Position, site.Transform.Rotation);
        var corners = site.OutlineCorners;
        for (var i = 0; i < corners.Count; i++)
        {
            var (start, end) = (corners[i], corners.GetValueWrapped(i + 1));
            var (from, to) = (Outside(start), Outside(end));
            var count = Numbers.RoundToInt(Vector3.Distance(start.LocalPosition, end.LocalPosition) / RopeLength);
            for (var k = 0; k < count; k++)
            {
                var (position, rotation) = (from + (to - from) * k / count, Angles.LookRotation(to - from));
                lines._ropes.Add(rope.Instantiate(position, rotation, lines.Transform).Transform);
                var floating = buoy.Instantiate(position, rotation, lines.Transform);
                look.Instantiate(floating.Transform).Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
                floating.Get<PhysicsController>()?.Initialize(null, 0);
                lines._buoys.Add(floating.Transform);
            }
        }
        lines.UpdateBuildingLines();
        return lines;

        Vector3 Outside(Transform corner) =>
            corner.Position + (corner.Position - site.Transform.Position).Direction() * Clearance;
    }

    void UpdateBuildingLines()
    {
        for (var i = 0; i < _ropes.Count; i++)
        {
            var (from, to) = (_buoys[i].Position, _buoys.GetValueWrapped(i + 1).Position);
            _ropes[i].Position = from;
            _ropes[i].Rotation = Angles.LookRotation(to - from);
            _ropes[i].LocalScale = new(1, 1, Vector3.Distance(from, to) / RopeLength);
        }
    }
}
